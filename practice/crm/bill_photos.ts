import { keepPicture } from '../pictures';
import type { Answers, Session } from '../server';
import { answered, denied, moment } from './bills';
import { type Bill, billOf, pictureClasses } from './story';

/** A bill's photos, and what else has to be photographed for the campaigns that it takes in. */
const on =
  <D>(act: (bill: Bill, data: D, session: Session) => unknown) =>
  (data: D & { vBillNo?: string }, session: Session) => {
    const bill = billOf(data.vBillNo ?? session.query.get('vBillNo'));
    return bill ? act(bill, data, session) : denied('工单不存在！');
  };
const path = (id: string) => `/BillTest/DownloadPic?vBillNo=0&nPicId=${id}&vPicType=0`;
/** Benefit codes that have been used, wherever. */
const used = new Set<string>();
const codeOf = (scanResult: string) => {
  try {
    return String(JSON.parse(scanResult).QRCode);
  } catch {
    return String(scanResult);
  }
};

export default {
  crm: {
    '/BillTest/RepairBillQueryPic': on(({ state, photos }) =>
      answered({
        vData: { vStatus: state },
        vDataList: photos.map(({ id, kind, name, taken }) => ({
          nPicId: id,
          vPicType: kind,
          vPicName: name,
          vPicUrl: path(id),
          vPicUrlThumbnail: `${path(id)}&bThumbnail=1`,
          vPicCanDelete: '1',
          vtakePicDate: moment(taken),
        })),
      }),
    ),
    '/BillTest/getServiceActivityItem': on(({ campaigns }) =>
      answered({
        vDataList: campaigns
          .filter(({ state }) => state === 'accepted')
          .map(({ id, name }) => ({
            vCode: id,
            vName: name,
            vDesc: '活动前后各拍一张，零件编号要看得清',
            vMustFill: '1',
            vItemList: ['活动前', '活动后'].map((vName, at) => ({
              ...pictureClasses[1]![4]!,
              ...{ vCode: `${id}-${at + 1}`, vName, vMustFill: String(at) },
            })),
          })),
      }),
    ),
    '/BillTest/RepairBillUploadPic': on(async ({ state, photos }, { repairPic }: { repairPic?: File }, { query }) => {
      if (!repairPic) return denied('没有收到图片');
      const kind = query.get('vPicType')!;
      if (state !== '05' && kind !== 'XSZ') return denied('当前工单未处于照片上传状态');
      if (kind !== 'XSZ' && !query.get('nLon')) return denied('照片没有位置信息');
      const id = keepPicture(Buffer.from(await repairPic.arrayBuffer()).toString('base64'));
      photos.push({ id, kind, name: query.get('vPicName')!, taken: new Date() });
      return answered({ vData: { nPicId: id } });
    }),
    '/BillTest/DeletePic': on(({ photos }, { nPicId }: { nPicId: string }) => {
      const at = photos.findIndex(({ id }) => id === String(nPicId));
      if (at < 0) return denied('照片不存在！');
      photos.splice(at, 1);
      return answered();
    }),
    '/BillTest/CheckVIPCode': on((_bill, { scanResult }: { scanResult: string }) =>
      used.has(codeOf(scanResult))
        ? denied('该会员券码已使用！')
        : answered({ vData: { vRightsTypeDesc: '免费检测' } }),
    ),
    '/BillTest/UseVIPCode': on((_bill, { scanResult }: { scanResult: string }) => {
      if (used.has(codeOf(scanResult))) return denied('该会员券码已使用！');
      used.add(codeOf(scanResult));
      return answered({ vErrMsg: '会员券码使用成功！' });
    }),
  },
} satisfies Answers;
