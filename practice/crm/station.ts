import type { StoredItem } from '../../src/crm/channel_information/services';
import { keepFile } from '../pictures';
import type { Answers, Session } from '../server';
import { answered, denied, photoPath } from './bills';
import { groups, station } from './story';

/** What the practice station has told of itself, and its technicians. What changes waits for a review. */

const reviews: Record<string, string> = { '01': '待审核', '02': '审核通过', '03': '审核未通过' };
/** An item that the station can change. Each change is reviewed. */
const item = (type: number, auditStatus: string, more: StoredItem): StoredItem => ({
  auditFailRemark: '',
  remark: '',
  ...more,
  id: String(6600 + type),
  submitType: `0${type}`,
  auditStatus,
});
const place = item(1, '02', {
  title: '服务站地址',
  showType: '02',
  address: '山东省济南市历城区工业北路301号',
  nlon: String(station.lng),
  nlat: String(station.lat),
  remark: '请在服务站大门处定位，救援派工按此位置计算距离。',
});
const contact = item(2, '02', { title: '服务站联系方式', showType: '03', phone: '053188776655' });
const look = item(3, '03', {
  title: '服务站外观照片',
  showType: '04',
  npicture: '3',
  vTargetWith: '1600',
  auditFailRemark: '门头照片不清晰，请在白天重新拍摄。',
  remark: '包含门头、接待区和维修车间各一张。',
});
const skills = item(5, '01', { title: '其他维修范围', showType: '05', npicture: '5', otherRemark: '可维修冷藏机组。' });
const items = [place, contact, look, skills];
const form: { reviewName: string; items: StoredItem[] }[] = [
  {
    reviewName: '基本信息',
    items: [{ title: '服务站名称', showType: '01', vDealerName: station.name }, place, contact],
  },
  { reviewName: '资质信息', items: [look, skills] },
];
/** Each belongs to the item with this `submitType`. */
let photos = [
  { id: '810001', type: '03' },
  { id: '810002', type: '03' },
  { id: '810003', type: '05' },
];

const grades: Record<string, string> = { '01': '维修技师', '02': 'zu认证专家' };
const specialities = [
  '发动机、后处理系统故障诊断',
  '变速箱、离合器维修',
  '整车电器与线束',
  '底盘与制动系统；重载车桥大修十二年经验',
];
const names = groups.flatMap((group) => group.technicians).map(({ name }) => name);
export let technicians = [...names, '钱永胜', '冯立民', '董春生'].map((name, at) => ({
  id: String(3301 + at),
  photo: String(820001 + at),
  name,
  grade: at % 3 ? '01' : '02',
  skill: specialities[at % specialities.length]!,
  // The four of the repair groups have passed, the next one was refused, the others wait.
  review: at < 4 ? '02' : at === 4 ? '03' : '01',
  reason: at === 4 ? '照片不是本人工装照，请重新上传。' : '',
}));
let lastTechnician = 3400;
type Upload = { repairPic?: File };

export default {
  crm: {
    '/BillTest/GetDealerInfo': () =>
      answered({
        vDataList: form.map(({ reviewName, items }) => ({
          reviewName,
          items: items.map((one) => ({
            ...one,
            auditName: reviews[one.auditStatus ?? ''] ?? '',
          })),
        })),
      }),
    '/BillTest/GetDealerPicList': () =>
      answered({
        vDataList: photos.map(({ id, type }) => ({
          nPicID: id,
          vSubmitType: type,
          vPicUrl: photoPath(id),
          vPicUrlThumbnail: `${photoPath(id)}&bThumbnail=1`,
        })),
      }),
    '/BillTest/UploadDealerPic': async ({ repairPic }: Upload, { query }: Session) => {
      if (!repairPic) return denied('没有收到图片');
      const id = await keepFile(repairPic);
      photos.push({ id, type: query.get('vSubmitType')! });
      return answered({ vData: { nPicId: id } });
    },
    '/BillTest/DealDealerInfo': ({ nSubmitID, vSubmitContent, nLon, nLat, nPicList }) => {
      const one = items.find(({ id }) => id === nSubmitID);
      if (!one) return denied('信息项不存在！');
      one.auditStatus = '01';
      if (one === place) Object.assign(place, { address: vSubmitContent, nlon: nLon, nlat: nLat });
      if (one === contact) contact.phone = vSubmitContent;
      if (one === skills) skills.otherRemark = vSubmitContent;
      // Of the item's photos, those that the list names stay.
      if (nPicList)
        photos = photos.filter(({ id, type }) => type !== one.submitType || nPicList.map(String).includes(id));
      return answered();
    },

    '/BillTest/GetXLGList': ({ nXLGID, vXLGName = '', vXLGAudit }) =>
      answered({
        vDataList: technicians
          .filter(({ id, name, review }) => (nXLGID ? id === nXLGID : review === vXLGAudit && name.includes(vXLGName)))
          .map(({ id, photo, name, grade, skill, reason }) => ({
            nXLGID: id,
            nXLGPicID: photo,
            vXLGName: name,
            vXLGGrade: grade,
            vXLGGradeDesc: grades[grade],
            vXLGSpeciality: skill,
            vXLGAuditReason: reason,
            vPicUrl: `/BillTest/DownloadPic?nXLGPicID=${photo}`,
            vPicUrlThumbnail: `/BillTest/DownloadPic?nXLGPicID=${photo}&bThumbnail=1`,
          })),
      }),
    '/BillTest/DealXLGInfo': ({ nXLGID, vXLGName: name, vXLGGrade: grade, vXLGSpeciality: skill }) => {
      const known = technicians.find(({ id }) => id === nXLGID);
      const changed = { name, grade, skill, review: '01', reason: '' };
      if (known) Object.assign(known, changed);
      else technicians.push({ id: String(++lastTechnician), photo: '', ...changed });
      return answered({ vData: { nXLGID: (known ?? technicians.at(-1)!).id } });
    },
    '/BillTest/UploadXLGPic': async ({ repairPic }: Upload, { query }: Session) => {
      const technician = technicians.find(({ id }) => id === query.get('nXLGID'));
      if (!repairPic || !technician) return denied('没有收到图片');
      technician.photo = await keepFile(repairPic);
      return answered({ vData: { nPicId: technician.photo } });
    },
    '/BillTest/DeleteXLGInfo': ({ nXLGID }) => {
      technicians = technicians.filter(({ id }) => id !== nXLGID);
      return answered();
    },
  },
} satisfies Answers;
