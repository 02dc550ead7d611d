import { signal } from '@preact/signals';
import { firstFailure } from '../../common/checks';
import { phone } from '../../common/phone';
import { getLocalPicUrl, type ServicePicture } from '../../common/picture_cache';
import { makeFields } from '../../common/ui/fields';
import type { Photo } from '../../common/ui/photos';
import type { Entry } from '../../common/widgets/entries';
import { makeLocatedPhotos } from '../located_photo';
import { activityPicture } from './activities';
import type { Amount, Invoice, Paper, PictureRecord, Proof } from './expenses';

/** Invoices and other proof: rows that differ in what is asked of them. */
export const kinds = {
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
export type Kind = keyof typeof kinds;
const invoicePhotos = [
  ['APPFP', '发票图片'],
  ['APPZW', '真伪查询'],
] as const;

export type PaperRow = ReturnType<typeof makeRow>;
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
    VITEMID: row.now().VITEMID,
    VCOST,
    IMGID: id,
    vUsePicUrl: address,
    vUsePicUrlBig: address,
    type: VTYPE.replace('APP', ''),
  };
};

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
        vFileData: data,
        vFileName: name,
        vClass: VTYPE,
        vBillNO: VBILLNO,
        vItemID: row.now().VITEMID,
        vAddress: address,
        vItemType: kinds[row.kind].itemType,
        vBillType: row.stored.VCOST,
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
      id: item.IMGID,
      VTYPE: item.VTYPE,
      picture: activityPicture(item, 'ShopCheckImage'),
    }));
    if (row.kind === 'eventTickets')
      return invoicePhotos.map(([VTYPE, name]) => ({
        row,
        VTYPE,
        name,
        ...stored.findLast((photo) => photo.VTYPE === VTYPE),
      }));
    return Array.from({ length: Math.max(2, stored.length) }, (_, at) => ({
      row,
      VTYPE: 'APPZMCL',
      name: `证明材料${at + 1}`,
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
      ...row.stored,
      ...figures,
      NUSEAMT: NUSEAMT || 0,
      VFPREMARK: remark,
      FPData: picture(pictures.APPFP),
      ZWData: picture(pictures.APPZW),
    };
  };
  const proofOf = (row: PaperRow): Proof => {
    const { VITEMID, NAMT, remark } = row.now();
    const picList = photosOf(row).map(pictureRecord);
    return { ...row.stored, VITEMID, NAMT: NAMT || 0, VPJREMARK: remark, picList };
  };

  return {
    sections,
    photos,
    isOpen,
    canClick,
    load,
    addInvoice,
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

export type Papers = ReturnType<typeof makePapers>;
