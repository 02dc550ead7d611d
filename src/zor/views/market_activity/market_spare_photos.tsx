/** Ten more photos of an activity, each with a short remark. */
import '../../market_activity/market_activity.css';
import { type Signal, signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { ShortTextRow } from '../../../common/ui/form_rows';
import { saveQuestion } from '../../../common/ui/leave';
import { PhotoGrid, UnsentPhotos } from '../../../common/ui/photo_grid';
import type { Photo } from '../../../common/ui/photos';
import { Button, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { closeWindow, paramsOf } from '../../../common/windows';
import { captureIf, makeLocatedPhotos } from '../../located_photo';
import type { StoredPhoto } from '../../market_activity/activities';
import { stampedPicture } from '../../stamped_picture';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/market_activity/market_spare_photos': { params: { VBILLNO: string } };
  }
}

interface SparePhoto extends Photo {
  /** Its slot. */
  VTYPE: string;
  /** What is typed; `remark` is what the service has. */
  VREMARK?: Signal<string>;
}
const slots = Array.from({ length: 10 }, (_, at) => `salb272d3-${at + 1}`);
const longest = 30;

const { VBILLNO = '' } = paramsOf('zor/views/market_activity/market_spare_photos');
const isCanSave = signal(false);

const pictureOf = (id: string | number, stamp: string) =>
  stampedPicture({ id, stamp, folder: 'MarketActivityImage', endurl: '/MarketActivity/DownloadSpareImgFile' });
const photos = makeLocatedPhotos<SparePhoto>({
  owner: `spare${VBILLNO}`,
  fit: 1024,
  upload: {
    path: '/MarketActivity/UploadSpareImgFile',
    data: ({ data, name }, { address }, { VTYPE }) => ({
      vBillNO: VBILLNO,
      vFileData: data,
      vClass: VTYPE,
      vFileName: name,
      vAddress: address,
    }),
    read: ({ data: { id, DTSTAMP } }) => ({ id, VREMARK: signal(''), picture: pictureOf(id, DTSTAMP) }),
    verify: true,
  },
  remove: { path: '/MarketActivity/DeleteSpareImgFile', data: ({ id }) => ({ nId: id }) },
});
/** A slot shows the newest of its photos. */
const photoIn = (slot: string) => photos.list.value.findLast(({ VTYPE }) => VTYPE === slot);

const reading = makeReading(
  async () => {
    const answer = await call('/MarketActivity/GetSpareImgList', { vBillNO: VBILLNO });
    return answer.ok && answer.reply;
  },
  ({ data, datalist }) => {
    isCanSave.value = String(data?.isCanSave) === '1';
    photos.show(
      (datalist ?? []).map(({ IMGID, VTYPE, DTSTAMP, VREMARK }: StoredPhoto & { VREMARK?: string }) => ({
        id: IMGID,
        VTYPE,
        picture: pictureOf(IMGID, DTSTAMP),
        remark: VREMARK ?? '',
        VREMARK: signal(VREMARK ?? ''),
      })),
    );
  },
);
function canClick(): boolean {
  if (!isCanSave.peek()) phone.dialogs.toast('当前状态不可编辑！');
  return isCanSave.peek();
}

const isUnsaved = () => photos.list.peek().some(({ VREMARK, remark = '' }) => VREMARK && VREMARK.peek() !== remark);
const remarks = () =>
  slots
    .map(photoIn)
    .filter((photo) => photo?.VREMARK?.peek())
    .map((photo) => ({ IMGID: photo!.id, VREMARK: photo!.VREMARK!.peek() }));
const handleSubmit = saveQuestion('是否保存？', () =>
  submit({
    post: (quiet) => call('/MarketActivity/SaveSpareImgRemark', { vSpareImgRemarkList: remarks() }, quiet),
    done: '保存成功！',
    after: () => closeWindow(),
  }),
);
const leave = () => (isUnsaved() ? handleSubmit(true) : closeWindow());
phone.windows.onBack(leave);

const Slot = ({ slot, at }: { slot: string; at: number }) => {
  const photo = photoIn(slot);
  return (
    <div class="spare-photo" role="group" aria-label={`补充照片${at + 1}`}>
      <PhotoGrid
        photos={photos}
        only={(one) => one === photo}
        add={{ VTYPE: slot }}
        most={1}
        choices={captureIf(canClick)}
        cross
      />
      {photo?.VREMARK ? (
        <ShortTextRow key={photo.id} label="备注" value={photo.VREMARK} most={longest} />
      ) : (
        <Row label="备注" hint="先上传照片" onTap={() => phone.dialogs.toast('请先上传照片！')} />
      )}
    </div>
  );
};

screen('zor/views/market_activity/market_spare_photos', {
  settings: zorSettings,
  async initLoading() {
    await photos.restore();
    await reading.load();
  },
  view: () => (
    <Page
      title="补充照片"
      onBack={leave}
      foot={
        isCanSave.value && (
          <Button kind="main" onTap={() => handleSubmit(false)}>
            保存
          </Button>
        )
      }
    >
      <Read of={reading}>
        <UnsentPhotos photos={photos} />
        <section class="card">
          {slots.map((slot, at) => (
            <Slot key={slot} slot={slot} at={at} />
          ))}
        </section>
      </Read>
    </Page>
  ),
});
