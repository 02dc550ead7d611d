/** Ten more photos of an activity, each with a short remark. */
import '../../market_activity/market_activity.css';
import { type Signal, signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { type CallOptions, call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { ShortTextRow } from '../../../common/ui/form_rows';
import { saveQuestion } from '../../../common/ui/leave';
import { PhotoGrid, UnsentPhotos } from '../../../common/ui/photo_grid';
import type { Photo } from '../../../common/ui/photos';
import { Button, Card, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit';
import { closeWindow, paramsOf } from '../../../common/windows';
import { captureIf, makeLocatedPhotos } from '../../located_photo';
import { stampedPicture } from '../../stamped_picture';
import { zorSettings } from '../../zor_app_settings';

declare module '../../../common/windows' {
  interface Screens {
    'zor/views/market_activity/market_spare_photos': { params: { VBILLNO: string } };
  }
}

interface SparePhoto extends Photo {
  /** The slot that the photo belongs to, one of `slots`. */
  VTYPE: string;
  /** The remark as the user types it, once the service has the photo. `remark` is the saved one. */
  written?: Signal<string>;
}
/** The service's names for the ten slots. */
const slots = Array.from({ length: 10 }, (_, at) => `salb272d3-${at + 1}`);

const { VBILLNO = '' } = paramsOf('zor/views/market_activity/market_spare_photos');

const askPhotos = (options?: CallOptions) => call('/MarketActivity/GetSpareImgList', { vBillNO: VBILLNO }, options);
const photoOf = ({ IMGID = '', VTYPE = '', DTSTAMP = '', VREMARK = '' }): SparePhoto => ({
  id: IMGID,
  VTYPE,
  remark: VREMARK,
  written: signal(VREMARK),
  picture: stampedPicture({
    id: IMGID,
    stamp: DTSTAMP,
    folder: 'MarketActivityImage',
    endurl: '/MarketActivity/DownloadSpareImgFile',
  }),
});
const photos = makeLocatedPhotos<SparePhoto>({
  owner: `spare${VBILLNO}`,
  fit: 1024,
  upload: {
    post: ({ data, name }, { address }, { VTYPE }, quiet) =>
      call(
        '/MarketActivity/UploadSpareImgFile',
        { vBillNO: VBILLNO, vFileData: data, vClass: VTYPE, vFileName: name, vAddress: address },
        quiet,
      ),
    read: ({ data: { id, DTSTAMP } = {} }, _place, { VTYPE }) => photoOf({ IMGID: id, VTYPE, DTSTAMP }),
    verify: true,
  },
  remove: ({ id }, quiet) => call('/MarketActivity/DeleteSpareImgFile', { nId: String(id) }, quiet),
  async stored(quiet) {
    const answer = await askPhotos(quiet);
    return answer.ok ? (answer.reply.datalist ?? []).map(photoOf) : undefined;
  },
  subject: ({ VTYPE }) => VTYPE,
});
/** The newest photo that the service has for each slot. */
const storedPhotos = () =>
  slots.flatMap((slot) => photos.list.peek().findLast(({ VTYPE, id }) => VTYPE === slot && id) ?? []);

const reading = makeReading(
  async () => {
    const answer = await askPhotos();
    return answer.ok && answer.reply;
  },
  ({ datalist = [] }) => photos.show(datalist.map(photoOf)),
);
/**
 * Whether photos can be added, and whether the button to save is there. @outside Deleting a photo, typing a remark and
 * saving it on the way out don't depend on it.
 */
const isCanSave = () => reading.data.value?.data?.isCanSave === '1';
function canClick(): boolean {
  if (!isCanSave()) phone.dialogs.toast('当前状态不可编辑！');
  return isCanSave();
}

const handleSubmit = saveQuestion(
  () => '是否保存？',
  () => {
    const vSpareImgRemarkList = storedPhotos().flatMap(({ id, remark, written }) => {
      const VREMARK = written!.peek();
      // A remark that the user has cleared is sent too.
      return VREMARK || remark ? [{ IMGID: String(id), VREMARK }] : [];
    });
    return submit({
      post: (quiet) => call('/MarketActivity/SaveSpareImgRemark', { vSpareImgRemarkList }, quiet),
      proof: 'send again',
      done: '保存成功！',
      after: () => closeWindow(),
    });
  },
);
const isUnsaved = () => photos.list.peek().some(({ id, remark, written }) => id && written!.peek() !== remark);
const leave = () => (isUnsaved() ? handleSubmit(true) : closeWindow());
phone.windows.onBack(leave);

const Slot = ({ slot, at }: { slot: string; at: number }) => {
  const photo = photos.list.value.findLast(({ VTYPE }) => VTYPE === slot);
  return (
    <div class="spare-photo" role="group" aria-label={`补充照片${at + 1}`}>
      <PhotoGrid
        photos={photos}
        only={(one) => one === photo}
        add={{ VTYPE: slot }}
        most={1}
        renews
        choices={captureIf(canClick)}
        cross
      />
      {photo?.id ? (
        <ShortTextRow label="备注" value={photo.written!} most={30} />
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
        isCanSave() && (
          <Button kind="main" onTap={() => handleSubmit(false)}>
            保存
          </Button>
        )
      }
    >
      <Read of={reading}>
        <UnsentPhotos photos={photos} />
        <Card title={`计划编号 ${VBILLNO}`}>
          {slots.map((slot, at) => (
            <Slot key={slot} slot={slot} at={at} />
          ))}
        </Card>
      </Read>
    </Page>
  ),
});
