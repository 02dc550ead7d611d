import { keepPicture } from '../pictures';
import { type Answers, done, refused } from '../server';
import { type Appraisal, appraisalOf, appraisals, exchange, newStamp, offers, type Photo, versionOf } from './story';

/** The photos that are taken of an appraised truck: each has a code, and a name that the user reads. */
type Views = [code: string, name: string][];
const outside: Views = [
  ['front', '左前方45度'],
  ['side', '车身侧面'],
  ['rear', '右后方45度'],
];
const cab: Views[number] = ['cab', '驾驶室内饰'];
type Groups = [title: string, views: Views][];
const groups: Groups = [
  ['车辆外观', outside],
  ['驾驶室与发动机', [cab, ['dash', '仪表盘（点火后，须看清里程数）'], ['engine', '发动机']]],
  [
    '铭牌与证件',
    [
      ['plate', '车辆铭牌'],
      ['licence', '行驶证'],
      ['register', '机动车登记证书'],
    ],
  ],
];
/** In an exchange the new truck's papers are photographed too, also after the purchase. */
const papers: Views = [
  ['invoice', '新车发票'],
  ['newplate', '新车铭牌'],
];
/**
 * Whether an appraisal needs photos: it is still open, or it is an exchange and lacks one of the new truck's papers.
 */
export const needsPhotos = ({ state, way, photos }: Appraisal) =>
  state === '01' || (way === exchange && papers.some(([code]) => !photos.some(({ kind }) => kind === code)));

function slotOf(photos: Photo[], code: string) {
  const photo = photos.find(({ kind }) => kind === code);
  return {
    PKEY: photo?.id ?? '',
    UPDATEON: versionOf(photo),
    VATTACHCODE: code,
    VATTACHPLAN: 'USC01',
  };
}
const grouped = ({ photos }: Appraisal, wanted: Groups) =>
  wanted.map(([APPBIGDES, views]) => ({
    APPBIGDES,
    APPVATTACHNAMEARR: views.map(([code, name]) => ({ ...slotOf(photos, code), APPVATTACHNAME: name })),
  }));

export default {
  usedCar: {
    '/Material/GetUploadStatus': ({ vAsseBillno }) => {
      const one = appraisalOf(vAsseBillno);
      return done(null, one ? [{ VASSESTATUS: one.state, SQSWAPSTATUS: needsPhotos(one) ? '01' : '02' }] : []);
    },
    '/Material/GetMaterialMessage': ({ vAsseBillno, cCancel }) => {
      const one = appraisalOf(vAsseBillno);
      if (!one) return refused('评估单不存在！');
      return done(null, grouped(one, groups), {
        datalist1: cCancel === exchange ? grouped(one, [['置换新车', papers]]) : [],
      });
    },
    '/PublishBill/GetMaterialMessage': ({ vAsseBillno }) => {
      const one = offers().find(({ listing }) => listing.number === vAsseBillno);
      if (!one) return done(null, []);
      return done(
        null,
        [...outside, cab].map(([code, name]) => ({ ...slotOf(one.photos, code), VATTACHNAME: name })),
      );
    },
    '/FileAbout/UploadAttachmentFile': ({ CAttaType, VAsseBillno, vImageStr }) => {
      const one = appraisalOf(VAsseBillno);
      if (!one || !vImageStr) return refused('上传失败，请检查照片！');
      const photo = { id: keepPicture(vImageStr), kind: CAttaType, stamp: newStamp() };
      // The newest stands first: it is the one that is shown.
      one.photos.unshift(photo);
      return done({ VImageID: photo.id, UpdateOn: versionOf(photo) });
    },
    '/FileAbout/DeleteAttachmentFile': ({ VImageID }) => {
      const one = appraisals.find(({ photos }) => photos.some(({ id }) => id === VImageID));
      if (!one) return refused('照片不存在！');
      one.photos = one.photos.filter(({ id }) => id !== VImageID);
      return done();
    },
  },
} satisfies Answers;
