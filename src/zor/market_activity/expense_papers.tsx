import './market_activity.css';
import { type Signal, signal } from '@preact/signals';
import { Info } from 'lucide-preact';
import { firstFailure } from '../../common/checks';
import { dictionary } from '../../common/dictionary';
import { closeKeyboard } from '../../common/input';
import { phone } from '../../common/phone';
import { getLocalPicUrl, type ServicePicture } from '../../common/picture_cache';
import { makeFields } from '../../common/ui/fields';
import { ShortTextRow } from '../../common/ui/form_rows';
import { openBox } from '../../common/ui/message_box';
import { PhotoGrid } from '../../common/ui/photo_grid';
import type { Photo } from '../../common/ui/photos';
import { Button, Card, FieldRow, IconButton, LongRow, Row, Tag } from '../../common/ui/pieces';
import { dictEntries, type Entry } from '../../common/widgets/entries';
import { SelectRow } from '../../common/widgets/list_pop';
import { Poptips } from '../../common/widgets/tips_pop';
import { captureIf, makeLocatedPhotos } from '../located_photo';
import { activityPicture } from './activities';
import {
  type Amount,
  confirmChecks,
  type Invoice,
  isAmount,
  isInvoiceNumber,
  type Paper,
  type PictureRecord,
  type Proof,
  totalOf,
} from './expenses';

/** Invoices and other proof: rows that differ in what is asked of them. */
const kinds = {
  eventTickets: {
    title: '发票及验真',
    add: '添加发票',
    type: '发票类型',
    choose: '请选择发票类型！',
    full: (most: number) => `最多可以添加${most}种发票类型！`,
    about: '请先填写发票号码、发票金额和本次使用金额并确认，再上传发票图片和真伪查询信息图片。',
    hint: '请上传清晰整洁的发票信息和真伪查询信息',
    itemType: '01',
  },
  testify: {
    title: '证明材料',
    add: '添加证明材料',
    type: '证明材料类型',
    choose: '请选择证明材料类型！',
    full: (most: number) => `最多可以添加${most}种证明材料！`,
    about: '请填写金额，并上传至少一张证明材料图片。',
    hint: '',
    itemType: '02',
  },
} as const;
type Kind = keyof typeof kinds;
const invoicePhotos = [
  ['APPFP', '发票图片'],
  ['APPZW', '真伪查询'],
] as const;

type PaperRow = ReturnType<typeof makeRow>;
function makeRow(kind: Kind, stored: Paper & Partial<Invoice & Proof>) {
  return {
    kind,
    stored,
    ...makeFields({
      VITEMID: stored.VITEMID ?? '',
      VFPBILLNO: stored.VFPBILLNO ?? '',
      NAMT: typed(stored.NAMT),
      NUSEAMT: typed(stored.NUSEAMT),
      VFPCHECKFLAG: String(stored.VFPCHECKFLAG || '0'),
      remark: stored.VFPREMARK ?? stored.VPJREMARK ?? '',
    }),
  };
}
const typed = (amount?: Amount | null) => (amount ? String(amount) : '');

interface PaperPhoto extends Photo {
  VTYPE: string;
  row: PaperRow;
}
const pictureRecord = ({ id, VTYPE, picture, row }: PaperPhoto): PictureRecord => {
  if (id === undefined) return {};
  const { subDir, picName, picType } = picture as ServicePicture;
  const address = `file://${getLocalPicUrl(subDir, `${picName}.${picType}`)}`;
  const { VCOST } = row.stored;
  return {
    ...{ VITEMID: row.now().VITEMID, VCOST, IMGID: id, vUsePicUrl: address, vUsePicUrlBig: address },
    type: VTYPE.replace('APP', ''),
  };
};

const categories = async () =>
  dictEntries(await dictionary('COSTCATEGORY')).sort((one, other) => one.text.localeCompare(other.text, 'zh'));
const tell = (text: string) => phone.dialogs.toast(text, 3000);

/** Takes away what is no amount, once the user has left its field. */
export function checkNumber(amount: Signal<string>): void {
  if (!amount.peek() || isAmount(amount.peek())) return;
  amount.value = '';
  tell('请输入正确的金额!');
}
function checkUsed({ fields: { NAMT, NUSEAMT } }: PaperRow): void {
  const used = NUSEAMT.peek();
  if (!used || used === '0') return;
  const refusal = !NAMT.peek()
    ? '请先填写发票金额！'
    : Number(used) > Number(NAMT.peek())
      ? '请输入正确的金额！'
      : undefined;
  if (!refusal) return checkNumber(NUSEAMT);
  NUSEAMT.value = '0';
  tell(refusal);
}
function checkInvoiceNumber({ VFPBILLNO }: PaperRow['fields']): void {
  if (!VFPBILLNO.peek() || isInvoiceNumber(VFPBILLNO.peek())) return;
  VFPBILLNO.value = '';
  phone.dialogs.toast('请输入正确的数字!');
}

interface FigureProps {
  label: string;
  value: Signal<string>;
  /** Whether it may change now. Says itself why not. */
  canClick: () => boolean;
  readOnly: boolean;
  onTyped?: () => void;
  onLeave?: () => void;
}
/** A number in a record that may be closed. */
export const Figure = ({ canClick, onLeave, ...field }: FigureProps) => (
  <FieldRow
    {...field}
    inputMode="decimal"
    placeholder={field.readOnly ? '' : '请输入'}
    onFocus={canClick}
    onBlur={onLeave ?? (() => checkNumber(field.value))}
  />
);

interface Rules {
  VBILLNO: string;
  isOpen: () => boolean;
  /** The same for a tap: says itself why not. */
  canClick: () => boolean;
}
/** The papers behind an activity's expenses, with their photos. */
export function makePapers({ VBILLNO, isOpen, canClick }: Rules) {
  const section = () => ({ rows: signal<PaperRow[]>([]), maxCount: 0, type: signal<Entry | null>(null) });
  const sections = { eventTickets: section(), testify: section() };

  const photos = makeLocatedPhotos<PaperPhoto>({
    places: (photo) => photo,
    separator: ', ',
    locate: { permission: false },
    camera: () => ({ others: { edit: '2' } }),
    upload: {
      path: '/MarketActivity/UploadBillFile',
      data: ({ data, name }, { address }, { VTYPE, row }) => ({
        ...{ vFileData: data, vFileName: name, vClass: VTYPE, vBillNO: VBILLNO, vItemID: row.now().VITEMID },
        ...{ vAddress: address, vItemType: kinds[row.kind].itemType, vBillType: row.stored.VCOST },
      }),
      read({ data: { id, DTSTAMP } }, _place, { VTYPE, row }) {
        row.set({ VITEMID: id.vItemID });
        return { id: id.id, picture: activityPicture({ IMGID: id.id, VTYPE, DTSTAMP }) };
      },
      verify: true,
    },
    remove: { path: '/MarketActivity/DeleteActivityFile', data: ({ id, VTYPE }) => ({ nId: id, VTYPE }) },
  });
  const photosOf = (row: PaperRow) => photos.list.value.filter((photo) => photo.row === row);

  /** The places for a row's photos, with those that the service has. Further proof gets places of its own. */
  function placesOf(row: PaperRow): PaperPhoto[] {
    const stored = (row.stored.ITEMS ?? []).map((item) => ({
      ...{ id: item.IMGID, VTYPE: item.VTYPE, picture: activityPicture(item, 'ShopCheckImage') },
    }));
    if (row.kind === 'eventTickets')
      return invoicePhotos.map(([VTYPE, name]) => ({
        ...{ row, VTYPE, name },
        ...stored.findLast((photo) => photo.VTYPE === VTYPE),
      }));
    return Array.from({ length: Math.max(2, stored.length) }, (_, at) => ({
      ...{ row, VTYPE: 'APPZMCL', name: `证明材料${at + 1}` },
      ...stored[at],
    }));
  }
  function load(kind: Kind, papers: Paper[] | undefined, maxCount: unknown) {
    const rows = (papers ?? []).map((paper) => makeRow(kind, paper));
    sections[kind].rows.value = rows;
    sections[kind].maxCount = Number(maxCount) || 0;
    photos.show([...photos.list.peek(), ...rows.flatMap(placesOf)]);
  }
  function addInvoice(kind: Kind) {
    const { rows, maxCount, type } = sections[kind];
    const chosen = type.peek();
    const refusal = firstFailure([
      [!chosen, kinds[kind].choose],
      [rows.peek().length >= maxCount, kinds[kind].full(maxCount)],
    ]);
    if (refusal) return phone.dialogs.toast(refusal);
    const row = makeRow(kind, { VITEMID: '', VCOST: chosen!.code, VCOSTNAME: chosen!.text, NAMT: '' });
    photos.show([...placesOf(row), ...photos.list.peek()]);
    rows.value = [row, ...rows.peek()];
    type.value = null;
  }

  const invoiceOf = (row: PaperRow): Invoice => {
    const { remark, NUSEAMT, ...figures } = row.now();
    const pictures = Object.fromEntries(photosOf(row).map((photo) => [photo.VTYPE, photo]));
    const picture = (photo?: PaperPhoto) => (photo?.id === undefined ? '' : pictureRecord(photo));
    return {
      ...{ ...row.stored, ...figures, NUSEAMT: NUSEAMT || 0, VFPREMARK: remark },
      ...{ FPData: picture(pictures.APPFP), ZWData: picture(pictures.APPZW) },
    };
  };
  const proofOf = (row: PaperRow): Proof => {
    const { VITEMID, NAMT, remark } = row.now();
    const picList = photosOf(row).map(pictureRecord);
    return { ...row.stored, VITEMID, NAMT: NAMT || 0, VPJREMARK: remark, picList };
  };

  const Amounts = ({ row }: { row: PaperRow }) => {
    const { VFPBILLNO, NAMT, NUSEAMT, VFPCHECKFLAG } = row.fields;
    const gate = { canClick, readOnly: !isOpen() };
    if (row.kind === 'testify') return <Figure label="金额" value={NAMT} {...gate} />;
    const onTyped = () => {
      VFPCHECKFLAG.value = '0';
    };
    return (
      <>
        <Figure
          {...{ ...gate, onTyped }}
          label="发票号码"
          value={VFPBILLNO}
          onLeave={() => checkInvoiceNumber(row.fields)}
        />
        <Figure {...{ ...gate, onTyped }} label="发票金额" value={NAMT} />
        <Figure {...{ ...gate, onTyped }} label="本次使用金额" value={NUSEAMT} onLeave={() => checkUsed(row)} />
      </>
    );
  };
  const PaperCard = ({ row }: { row: PaperRow }) => {
    const { remark, VFPCHECKFLAG, VITEMID } = row.fields;
    const confirmed = VFPCHECKFLAG.value === '1';
    return (
      <Card
        title={row.stored.VCOSTNAME}
        note={
          row.kind === 'eventTickets' && <Tag kind={confirmed ? 'ok' : 'warn'}>{confirmed ? '已确认' : '待确认'}</Tag>
        }
      >
        <Amounts row={row} />
        {isOpen() ? (
          <ShortTextRow label="备注" value={remark} most={30} />
        ) : (
          <LongRow label="备注">{remark.value}</LongRow>
        )}
        <PhotoGrid photos={photos} only={(photo) => photo.row === row} choices={captureIf(canClick)} cross={isOpen()} />
        {!VITEMID.value && <p class="paper-hint">上传图片后，这一项才会保存</p>}
        {row.kind === 'eventTickets' && !confirmed && (
          <div class="add-row">
            <Button onTap={() => handleshowInvoiceConfirm(row)}>发票确认</Button>
          </div>
        )}
      </Card>
    );
  };
  const Section = ({ kind }: { kind: Kind }) => {
    const { title, add: caption, type, hint, about } = kinds[kind];
    const { rows, type: chosen } = sections[kind];
    const allPrice = totalOf(
      rows.value.map(({ fields }) => fields[kind === 'eventTickets' ? 'NUSEAMT' : 'NAMT'].value),
    );
    return (
      <>
        <Card
          title={title}
          note={<IconButton icon={Info} label={`${title}说明`} onTap={() => Poptips({ title, message: about })} />}
        >
          {hint && <p class="paper-hint">{hint}</p>}
          <Row label="合计">{allPrice}</Row>
          {isOpen() && (
            <>
              <SelectRow label={type} entries={categories} chosen={chosen} />
              <div class="add-row">
                <Button onTap={() => addInvoice(kind)}>{caption}</Button>
              </div>
            </>
          )}
        </Card>
        {rows.value.map((row) => (
          <PaperCard key={row} row={row} />
        ))}
      </>
    );
  };

  return {
    Section,
    load,
    isSending: () => photos.list.peek().some(({ taken }) => taken),
    records: () => ({
      vEventTickets: sections.eventTickets.rows.peek().map(invoiceOf),
      vTestifyList: sections.testify.rows.peek().map(proofOf),
    }),
    /** After a save: what the service did not keep goes, unless a photo is still waiting to be sent. */
    settle() {
      for (const { rows } of Object.values(sections))
        rows.value = rows.peek().filter((row) => row.now().VITEMID || photosOf(row).some(({ taken }) => taken));
      const left = Object.values(sections).flatMap(({ rows }) => rows.peek());
      photos.show(photos.list.peek().filter(({ row }) => left.includes(row)));
    },
  };
}

/** Lets the user compare an invoice's figures with the paper. */
function handleshowInvoiceConfirm({ now, set }: PaperRow): void {
  closeKeyboard();
  const { VFPBILLNO, NAMT, NUSEAMT } = now();
  const refusal = firstFailure(confirmChecks({ VFPBILLNO, NAMT, NUSEAMT }));
  if (refusal) return phone.dialogs.toast(refusal);
  const close = openBox(
    <>
      <h2>发票确认</h2>
      <div>
        <Row label="发票号码">{VFPBILLNO}</Row>
        <Row label="发票金额">{NAMT}</Row>
        <Row label="本次使用金额">{NUSEAMT}</Row>
      </div>
    </>,
    ['确定', '取消'],
    (button) => {
      if (button === 0) set({ VFPCHECKFLAG: '1' });
      close();
    },
  );
}
