import type { Signal } from '@preact/signals';
import { isMobile } from '../../common/text';
import { clean } from '../../common/ui/clean';
import { ShortTextRow } from '../../common/ui/form_rows';
import { tellUser } from '../../common/ui/message_box';
import { Card, FieldRow, LongRow, Row } from '../../common/ui/pieces';
import type { Visit } from './visit';

/** The service keeps no more characters of a visit's record than this. */
const longest = 600;

const ShortField = (row: { label: string; value: Signal<string> }) => (
  <FieldRow {...row} required maxLength={20} warns />
);

/** The fields that the visitor fills in: as a form, and as plain text for reading. */
export function makeVisitForm(fields: Record<keyof Visit, Signal<string>>, recordLabel: string) {
  async function checkCusTel() {
    const { visit_phone } = fields;
    if (!visit_phone.peek() || isMobile(visit_phone.peek())) return;
    await tellUser('请输入正确的电话号码');
    visit_phone.value = '';
  }
  const Form = () => (
    <Card>
      <ShortField label="拜访对象" value={fields.visit_name} />
      <ShortField label="对象职位" value={fields.visit_position} />
      <ShortField label="拜访人" value={fields.visit_self_name} />
      <FieldRow
        label="拜访人电话"
        required
        value={fields.visit_phone}
        type="tel"
        clean={clean.mobile}
        onBlur={checkCusTel}
      />
      <ShortTextRow label="拜访目的" required value={fields.visit_purpose} most={200} />
      <ShortTextRow label={recordLabel} required value={fields.visit_record} most={longest} />
    </Card>
  );
  const Written = () => (
    <Card>
      <Row label="拜访对象">{fields.visit_name}</Row>
      <Row label="对象职位">{fields.visit_position}</Row>
      <Row label="拜访人">{fields.visit_self_name}</Row>
      <Row label="拜访人电话">{fields.visit_phone}</Row>
      <LongRow label="拜访目的">{fields.visit_purpose.value}</LongRow>
      <LongRow label={recordLabel}>{fields.visit_record.value}</LongRow>
    </Card>
  );

  return { Form, Written };
}
