import { BillState } from '../../src/crm/repairbill/bill';
import { keepFile } from '../pictures';
import type { Answers, Session } from '../server';
import { moment } from '../world';
import { answered, denied, on, photoPath } from './bills';
import { billOf, pictureClasses } from './story';

/** The photos of a campaign follow the rules for photos of old parts. */
const oldPart = pictureClasses[1]!.find(({ vCode }) => vCode === '05')!;
/** Benefit codes that have been used, at any bill. */
const used = new Set<string>();
/** The scan result is the code itself, or JSON that holds the code as `QRCode`. */
const codeOf = (scanResult = '') => {
  try {
    return String(JSON.parse(scanResult).QRCode ?? scanResult);
  } catch {
    return scanResult;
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
          vPicUrl: photoPath(id),
          vPicUrlThumbnail: `${photoPath(id)}&bThumbnail=1`,
          vPicCanDelete: '1',
          vtakePicDate: moment(taken),
        })),
      }),
    ),
    /** Campaigns that the station has accepted for the bill want photos too. */
    '/BillTest/getServiceActivityItem': on(({ campaigns }) =>
      answered({
        vDataList: campaigns
          .filter(({ state }) => state === 'accepted')
          .map(({ id, name }) => ({
            vCode: id,
            vName: name,
            vDesc: '活动前后各拍一张，零件编号要看得清',
            vMustFill: '1',
            // Only the second is required.
            vItemList: ['活动前', '活动后'].map((vName, at) => ({
              ...oldPart,
              vCode: `${id}-${at + 1}`,
              vName,
              vMustFill: String(at),
            })),
          })),
      }),
    ),
    /** The request's body holds only the photo's file; everything about the photo stands in the address. */
    '/BillTest/RepairBillUploadPic': async ({ repairPic }: { repairPic?: File }, { query }: Session) => {
      const bill = billOf(query.get('vBillNo')!);
      if (!bill || !repairPic) return denied('没有收到图片');
      const kind = query.get('vPicType')!;
      // The licence is photographed before the repair.
      if (kind !== 'XSZ' && bill.state !== BillState.repairing) return denied('当前工单未处于照片上传状态');
      if (kind !== 'XSZ' && !query.get('nLon')) return denied('照片没有位置信息');
      const id = await keepFile(repairPic);
      bill.photos.push({ id, kind, name: query.get('vPicName')!, taken: new Date() });
      return answered({ vData: { nPicId: id } });
    },
    '/BillTest/DeletePic': on(({ photos }, { nPicId }) => {
      const at = photos.findIndex(({ id }) => id === nPicId);
      if (at < 0) return denied('照片不存在！');
      photos.splice(at, 1);
      return answered();
    }),
    '/BillTest/CheckVIPCode': on((_bill, { scanResult }) =>
      used.has(codeOf(scanResult))
        ? denied('该会员券码已使用！')
        : answered({ vData: { vRightsTypeDesc: '免费检测' } }),
    ),
    '/BillTest/UseVIPCode': on((_bill, { scanResult }) => {
      if (used.has(codeOf(scanResult))) return denied('该会员券码已使用！');
      used.add(codeOf(scanResult));
      return answered({ vErrMsg: '会员券码使用成功！' });
    }),
  },
} satisfies Answers;
