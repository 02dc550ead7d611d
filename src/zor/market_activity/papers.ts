import { signal } from '@preact/signals';
import { firstFailure } from '../../common/checks';
import { phone } from '../../common/phone';
import { getLocalPicUrl, type ServicePicture } from '../../common/picture_cache';
import { type Answer, type CallOptions, call } from '../../common/requests';
import { asReceived, type ReplyTo } from '../../common/services';
import type { DraftField } from '../../common/ui/draft';
import type { Photo } from '../../common/ui/photos';
import type { Entry } from '../../common/widgets/entries';
import { makeLocatedPhotos } from '../located_photo';
import { activityPicture } from './activities';
import type { Invoice, PictureRecord, Proof } from './expenses';
import { type DraftRow, invoicePhotos, type Kind, kinds, makeRow, type PaperRow, usedOf } from './paper_rows';
import type { PaperRecord } from './services';

interface PaperPhoto extends Photo {
  VTYPE: string;
  /** The key of its row. */
  row: string;
  /** What the service calls the row. */
  itemId?: string;
}

type Expenses = Answer<ReplyTo<'/MarketActivity/GetBillImgList'>>;
interface Rules {
  VBILLNO: string;
  /** Asks for the expenses as the service has them. */
  ask: (options: CallOptions) => Promise<Expenses>;
  isOpen: () => boolean;
  /** The same for a tap: says itself why not. */
  canClick: () => boolean;
}
/** The papers behind an activity's expenses, with their photos. */
export function makePapers({ VBILLNO, ask, isOpen, canClick }: Rules) {
  const section = () => ({ rows: signal<PaperRow[]>([]), maxCount: 0, type: signal<Entry | null>(null) });
  const sections = { eventTickets: section(), testify: section() };
  const allRows = () => Object.values(sections).flatMap(({ rows }) => rows.value);
  const rowWith = (key: string) => allRows().find((row) => row.key === key);

  const photos = makeLocatedPhotos<PaperPhoto, ReplyTo<'/MarketActivity/UploadBillFile'>>({
    owner: `expenses${VBILLNO}`,
    places: ({ row, name }) => `${row}.${name}`,
    subject: ({ row, VTYPE }) => `${row}.${VTYPE}`,
    separator: ', ',
    locate: { permission: false },
    camera: () => ({ others: { edit: '2' } }),
    upload: {
      post({ data, name }, { address }, { VTYPE, row: key }, quiet) {
        const { kind, stored, now } = rowWith(key)!;
        const photo = {
          vFileData: data,
          vFileName: name,
          vClass: VTYPE,
          vBillNO: VBILLNO,
          vItemID: now().VITEMID,
          vAddress: address,
          vItemType: kinds[kind].itemType,
          vBillType: stored.VCOST ?? '',
        };
        return call('/MarketActivity/UploadBillFile', photo, quiet);
      },
      read: ({ data: { id, DTSTAMP } = {} }, _place, { VTYPE }) => ({
        id: id?.id,
        itemId: id?.vItemID,
        picture: activityPicture({ IMGID: id?.id, VTYPE, DTSTAMP }),
      }),
      arrived({ row: key, itemId = '' }) {
        const row = rowWith(key)!;
        row.set({ VITEMID: itemId });
        // Photos of the row that still wait find it by this when the screen opens again.
        for (const photo of photosOf(row)) photo.itemId = itemId;
      },
      verify: true,
    },
    remove: ({ id, VTYPE }, quiet) => call('/MarketActivity/DeleteActivityFile', { nId: String(id), VTYPE }, quiet),
    async stored(quiet, photo) {
      const answer = await ask(quiet);
      return answer.ok ? storedFor(photo, answer.reply.data) : undefined;
    },
  });
  const photosOf = (row: PaperRow) => photos.list.value.filter((photo) => photo.row === row.key);

  /** The photos of a row that the service has. A new row is one of the same kind that nobody here knows. */
  function storedFor({ row: key }: PaperPhoto, data: ReplyTo<'/MarketActivity/GetBillImgList'>['data'] = {}) {
    const { kind, stored, now } = rowWith(key)!;
    const known = allRows().map((row) => row.now().VITEMID);
    const isIt = ({ VITEMID = '', VCOST }: PaperRecord) =>
      now().VITEMID ? VITEMID === now().VITEMID : VCOST === stored.VCOST && !known.includes(VITEMID);
    const papers: PaperRecord[] = (kind === 'eventTickets' ? data.billImgList : data.evidenceImgList) ?? [];
    return papers
      .filter(isIt)
      .flatMap(({ VITEMID, ITEMS = [] }) =>
        ITEMS.map((item): PaperPhoto => ({ ...photoOf(item), row: key, itemId: VITEMID })),
      );
  }
  const photoOf = (item: NonNullable<PaperRecord['ITEMS']>[number]) => ({
    id: item.IMGID,
    VTYPE: item.VTYPE ?? '',
    picture: activityPicture(item, 'ShopCheckImage'),
  });
  /** The places for a row's photos, with those that the service has. Further proof gets places of its own. */
  function placesOf({ kind, key: row, stored }: PaperRow): PaperPhoto[] {
    const known = (stored.ITEMS ?? []).map(photoOf);
    if (kind === 'eventTickets')
      return invoicePhotos.map(([VTYPE, name]) => ({
        row,
        VTYPE,
        name,
        ...known.findLast((photo) => photo.VTYPE === VTYPE),
      }));
    return Array.from({ length: Math.max(2, known.length) }, (_, at) => ({
      row,
      VTYPE: 'APPZMCL',
      name: `证明材料${at + 1}`,
      ...known[at],
    }));
  }
  /** What waits for one of the places takes it. */
  function showPlaces(rows: PaperRow[]) {
    const others = photos.list.peek().filter(({ row }) => !rows.some(({ key }) => key === row));
    photos.show([...others, ...rows.flatMap(placesOf)]);
  }
  function load(kind: Kind, papers: PaperRecord[] = [], maxCount?: string) {
    const rows = papers.map((paper) => makeRow(kind, paper.VITEMID ?? '', paper));
    sections[kind].rows.value = rows;
    sections[kind].maxCount = Number(maxCount ?? 0);
    for (const photo of photos.list.peek()) if (rows.some(({ key }) => key === photo.itemId)) photo.row = photo.itemId!;
    showPlaces(rows);
  }
  function add(row: PaperRow) {
    const { rows } = sections[row.kind];
    showPlaces([row]);
    rows.value = [row, ...rows.peek()];
  }
  function addInvoice(kind: Kind) {
    const { rows, maxCount, type } = sections[kind];
    const chosen = type.peek();
    const refusal = firstFailure([
      [!chosen, kinds[kind].choose],
      [rows.peek().length >= maxCount, kinds[kind].full(maxCount)],
    ]);
    if (refusal) return phone.dialogs.toast(refusal);
    add(makeRow(kind, `new${Date.now()}`, { VCOST: chosen!.code, VCOSTNAME: chosen!.text }));
    type.value = null;
  }
  /** Takes rows off the screen, with their photos. */
  function drop(isGone: (row: PaperRow) => boolean) {
    for (const { rows } of Object.values(sections)) rows.value = rows.peek().filter((row) => !isGone(row));
    const left = photos.list.peek().filter(({ row }) => rowWith(row));
    for (const photo of photos.list.peek()) if (!left.includes(photo)) photos.drop(photo);
    photos.show(left);
  }

  const pictureRecord = ({ id, VTYPE, picture, row: key }: PaperPhoto): PictureRecord => {
    if (id === undefined) return {};
    const { subDir, picName, picType } = picture as ServicePicture;
    const address = `file://${getLocalPicUrl(subDir, `${picName}.${picType}`)}`;
    const { stored, now } = rowWith(key)!;
    return {
      VITEMID: now().VITEMID,
      VCOST: stored.VCOST,
      IMGID: id,
      vUsePicUrl: address,
      vUsePicUrlBig: address,
      type: VTYPE.replace('APP', ''),
    };
  };
  /** What the service has told of a row goes back to it. */
  const namesOf = ({ stored }: PaperRow) => {
    const { VCOST = '', VCOSTNAME = '' } = stored;
    return { ...(asReceived(stored) as object), VCOST, VCOSTNAME };
  };
  const invoiceOf = (row: PaperRow): Invoice => {
    const { VITEMID, VFPBILLNO, NAMT, VFPCHECKFLAG, remark } = row.now();
    const pictures = Object.fromEntries(photosOf(row).map((photo) => [photo.VTYPE, photo]));
    const picture = (photo?: PaperPhoto) => (photo?.id === undefined ? '' : pictureRecord(photo));
    return {
      ...namesOf(row),
      VITEMID,
      VFPBILLNO,
      NAMT,
      NUSEAMT: usedOf(row),
      VFPCHECKFLAG,
      VFPREMARK: remark,
      FPData: picture(pictures.APPFP),
      ZWData: picture(pictures.APPZW),
    };
  };
  const proofOf = (row: PaperRow): Proof => {
    const { VITEMID, NAMT, remark } = row.now();
    const picList = photosOf(row).map(pictureRecord);
    return { ...namesOf(row), VITEMID, NAMT: NAMT || 0, VPJREMARK: remark, picList };
  };

  const isWaiting = (row: PaperRow) => photosOf(row).some(({ taken }) => taken);
  const isNew = (row: PaperRow) => !row.now().VITEMID;
  const draft: DraftField = {
    get value(): DraftRow[] {
      return allRows().map(({ kind, key, stored, form }) => {
        const { VCOST, VCOSTNAME } = stored;
        return { kind, key, VCOST, VCOSTNAME, ...form.value };
      });
    },
    set value(rows: DraftRow[]) {
      for (const { kind, key, VCOST, VCOSTNAME, VITEMID, ...figures } of rows) {
        // Its first photo may have arrived since.
        const known = rowWith(key) ?? (VITEMID && rowWith(VITEMID));
        if (known) known.set(figures);
        else if (!VITEMID) {
          const row = makeRow(kind, key, { VCOST, VCOSTNAME });
          row.set(figures);
          add(row);
        }
      }
      drop((row) => isNew(row) && !rows.some(({ key }) => key === row.key));
    },
  };

  return {
    sections,
    photos,
    isOpen,
    canClick,
    load,
    addInvoice,
    /** All that is typed about the papers. */
    draft,
    /** How many photos still wait to be sent. */
    waiting: () => photos.list.peek().filter(({ taken }) => taken).length,
    /** How many rows a save leaves out, since they have no photo. */
    bare: () => allRows().filter((row) => isNew(row) && !isWaiting(row)).length,
    records: () => ({
      vEventTickets: sections.eventTickets.rows.peek().map(invoiceOf),
      vTestifyList: sections.testify.rows.peek().map(proofOf),
    }),
    /** Once all rows are there: photos whose row is gone go too. */
    tidy: () => drop(() => false),
    /** After a save: what the service did not keep goes, unless a photo is still waiting to be sent. */
    settle: () => drop((row) => isNew(row) && !isWaiting(row)),
    /** Runs `act` without the rows that the service doesn't have. */
    withoutNew(act: () => void) {
      const all = Object.values(sections).map(({ rows }) => [rows, rows.peek()] as const);
      for (const [rows, held] of all) rows.value = held.filter((row) => !isNew(row));
      act();
      for (const [rows, held] of all) rows.value = held;
    },
  };
}

export type Papers = ReturnType<typeof makePapers>;
