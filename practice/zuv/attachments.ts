import { keepPicture } from '../pictures';
import { type Answers, done, refused } from '../server';
import { voice, seconds as voiceSeconds } from '../voice';
import { moment } from '../world';
import { addPicture } from './certificates';
import { daysFrom, newId, newStamp, opportunities, opportunityOf, orders, type Photo, type VoiceNote } from './story';

const clock = (seconds: number) => new Date(seconds * 1000).toISOString().slice(11, 19);
const orderOf = (id: string | number) => orders().find((order) => order.id === String(id));

/** Earlier voice notes, and photos of a special vehicle, an identity card and an unreadable certificate. */
for (const [at, { photos, notes }] of opportunities.entries())
  if (at % 3 === 0) {
    notes.push({
      id: keepPicture(voice, 'audio/amr'),
      name: '首次到店沟通.amr',
      seconds: voiceSeconds,
      created: daysFrom(-3),
    });
    for (const [kind, remark] of [
      ['tsc', '加长货厢，需单独报价'],
      ['ocrIdCard', ''],
      ['wsbc', '行驶证磨损，无法识别'],
    ] as const)
      photos.push({ id: newId(), kind, remark, created: daysFrom(-at - 1, 10), stamp: newStamp() });
  }

const photoList = (owner?: { id: string; photos: Photo[] }) =>
  owner
    ? done(
        null,
        owner.photos.map(({ id, kind, remark, created }) => ({
          ID: id,
          NMAINID: owner.id,
          VCLASS: kind,
          VDESC: remark,
          // The service tells milliseconds too; any will do.
          dCreate: `${moment(created)}.${id.slice(-3)}`,
        })),
      )
    : refused('单据不存在！');
const keepPhoto = (photos: Photo[] | undefined, { vFileData, vClass, vDesc }: Record<string, string>) => {
  if (!photos || !vFileData) return refused('上传失败，请检查照片！');
  const id = keepPicture(vFileData);
  photos.push({ id, kind: vClass!, remark: vDesc ?? '', created: new Date(), stamp: newStamp() });
  return done({ id });
};
const saveRemark = (photos: Photo[], { id, VDESC }: Record<string, string>) => {
  const photo = photos.find((one) => one.id === String(id));
  if (photo) photo.remark = VDESC!;
  return photo ? done() : refused('照片不存在！');
};
/** Takes an attachment out of the list that has it. */
const remove = (lists: (Photo | VoiceNote)[][], id?: string | number) => {
  const list = lists.find((one) => one.some((entry) => entry.id === String(id)));
  list?.splice(
    list.findIndex((entry) => entry.id === String(id)),
    1,
  );
  return list ? done() : refused('附件不存在！');
};

export default {
  zuv: {
    '/Tracking/GetPhotoList': ({ cusID }) => photoList(opportunityOf(cusID)),
    '/FileAbout/UploadAttachmentFile': (data) =>
      addPicture(data) ? done() : keepPhoto(opportunityOf(data.nMainId)?.photos, data),
    '/FileAbout/DeleteAttachmentFile': ({ nId }) =>
      remove(
        opportunities.flatMap(({ photos, notes }) => [photos, notes]),
        nId,
      ),
    '/Tracking/UpdatePhotoRemark': (data) =>
      saveRemark(
        opportunities.flatMap(({ photos }) => photos),
        data,
      ),
    '/Order/GetPhotoListForOrder': ({ vOrderID }) => photoList(orderOf(vOrderID)),
    '/Order/UploadOrderContractFile': (data) => keepPhoto(orderOf(data.nMainId)?.photos, data),
    '/Order/DeleteOrderContractFile': ({ nMainId, nId }) => remove([orderOf(nMainId)?.photos ?? []], nId),
    '/Order/UpdatePhotoRemarkForOrder': (data) =>
      saveRemark(
        orders().flatMap(({ photos }) => photos),
        data,
      ),

    '/BusinessOpport/GetRecordList': ({ nMainID }) => {
      const one = opportunityOf(nMainID);
      if (!one) return refused('商机不存在！');
      return done(
        null,
        one.notes.map(({ id, name, seconds, created }) => ({
          ID: id,
          VUniqueName: `${id}.amr`,
          VORIGINALNAME: name,
          VDESC: clock(seconds),
          dCreateDate: moment(created),
        })),
      );
    },
    '/BusinessOpport/SaveRecordInfo': ({ nMainID, vFileName, vFileData, vDesc }) => {
      const one = opportunityOf(nMainID);
      if (!one || !vFileData) return refused('录音保存失败！');
      const [hours = 0, minutes = 0, seconds = 0] = vDesc.split(':').map(Number);
      one.notes.push({
        id: keepPicture(vFileData),
        name: vFileName,
        seconds: hours * 3600 + minutes * 60 + seconds,
        created: new Date(),
      });
      return done();
    },
  },
} satisfies Answers;
