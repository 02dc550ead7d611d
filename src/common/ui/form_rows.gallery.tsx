import { signal } from '@preact/signals';
import { ArrowRight, ScanLine } from 'lucide-preact';
import { MoreRows, PairRow, ShortTextRow, Switch, SwitchRow, TicksRow } from './form_rows';
import { makeOptions, OptionsRow } from './options_row';
import { Card, FieldRow, Icon, IconButton, Page, Row, TextRow } from './pieces';
import type { States } from './states';

const on = signal(true);
const ticked = signal(['国道']);
const number = signal('');
const address = signal('济南市历下区经十路 168 号');
const ticks = ['高速', '国道', '市区', '工地', '矿山', '港口'].map((text) => ({ code: text, text }));
const reason = signal(['专员离职']);
const reasons = ['专员离职', '跟进不及时', '客户要求更换'].map((text) => ({ code: text, text }));
const pick = () => {};
const missing = makeOptions(async () => undefined);

export default {
  rows: () => (
    <Page title="新增商机">
      <Card title="客户信息">
        <SwitchRow label="是否通过验证" on={on.value} onSwitch={(turned) => (on.value = turned)} />
        <SwitchRow label="是否为终端客户" on disabled onSwitch={pick} />
        <Row label="李晓明">
          <Switch label="李晓明 参与线索工作" on={false} locked onSwitch={pick} />
        </Row>
        <FieldRow label="证件号码" value={number}>
          <IconButton icon={ScanLine} label="识别证件" onTap={pick} />
        </FieldRow>
        <TextRow label="详细地址" value={address}>
          <IconButton icon={ScanLine} label="地图选点" onTap={pick} />
        </TextRow>
        <ShortTextRow label="说明" value={address} most={200} counted />
        <PairRow
          label="接待时间"
          between={<span>至</span>}
          ends={[
            { name: '开始', text: '09:30', onTap: pick },
            { name: '结束', text: '09:40', onTap: pick },
          ]}
        />
        <PairRow
          label="主要运输路线"
          between={<Icon icon={ArrowRight} small />}
          ends={[
            { name: '出发地', text: '巴音郭楞蒙古自治州', onTap: pick },
            { name: '目的地', text: '', onTap: pick },
          ]}
        />
        <TicksRow label="分配原因" required one entries={reasons} value={reason} />
        <OptionsRow label="无效原因" of={missing} value={reason} />
        <MoreRows>
          <TicksRow label="运输作业/环境" entries={ticks} value={ticked} />
        </MoreRows>
      </Card>
    </Page>
  ),
} satisfies States;
