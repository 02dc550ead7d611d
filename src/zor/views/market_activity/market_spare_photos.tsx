/** Ten more photos of an activity, each with a short remark. */
import '../../market_activity/market_activity.css';
import { signal } from '@preact/signals';
import { phone } from '../../../common/phone';
import { type CallOptions, call } from '../../../common/requests';
import { screen } from '../../../common/screen';
import { formDraft } from '../../../common/ui/draft';
import { ShortTextRow } from '../../../common/ui/form_rows';
import { saveQuestion } from '../../../common/ui/leave';
import { PhotoGrid, UnsentPhotos } from '../../../common/ui/photo_grid';
import type { Photo } from '../../../common/ui/photos';
import { Button, Card, Page, Row } from '../../../common/ui/pieces';
import { makeReading, Read } from '../../../common/ui/reading';
import { submit } from '../../../common/ui/submit_old';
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
  /** Its slot. */
  VTYPE: string;
}
const slots = Array.from({ length: 10 }, (_, at) => `salb272d3-${at + 1}`);
const longest = 30;

const { VBILLNO = '' } = paramsOf('zor/views/market_activity/market_spare_photos');
const isCanSave = signal(false);
/** What is written beside each slot. */
const remarks = Object.fromEntries(slots.map((slot) => [slot, signal('')]));
const draft = formDraft(remarks);

const askPhotos = (options?: CallOptions) => call('/MarketActivity/GetSpareImgList', { vBillNO: VBILLNO }, options);
const photoOf = ({ IMGID = '', VTYPE = '', DTSTAMP = '', VREMARK = '' }): SparePhoto => ({
  id: IMGID,
  VTYPE,
  remark: VREMARK,
  picture: stampedPicture({
    id: IMGID,
    stamp: DTSTAMP,
    folder: 'MarketActivityImage',
    endurl: '/MarketActivity/DownloadSpareImgFile',
  }),
});
const located = makeLocatedPhotos<SparePhoto>({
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
    // What stands beside a new photo still has to be saved.
    arrived: ({ VTYPE }) => showRemark(VTYPE, '', remarks[VTYPE]!.peek()),
  },
  remove: ({ id }, quiet) => call('/MarketActivity/DeleteSpareImgFile', { nId: String(id) }, quiet),
  async stored(quiet) {
    const answer = await askPhotos(quiet);
    return answer.ok ? (answer.reply.datalist ?? []).map(photoOf) : undefined;
  },
  subject: ({ VTYPE }) => VTYPE,
});
const photos = {
  ...located,
  /** The photo below comes with its own remark. */
  async remove(photo: SparePhoto) {
    await located.remove(photo);
    if (!located.list.peek().includes(photo)) showRemark(photo.VTYPE, photoIn(photo.VTYPE)?.remark ?? '');
  },
};
/** Shows a remark that the service has, or what the user has written in its place. */
function showRemark(slot: string, stored: string, written = stored) {
  const remark = remarks[slot]!;
  draft.fill(() => {
    remark.value = stored;
  });
  remark.value = written;
}
/** A slot shows the newest of its photos. */
const photoIn = (slot: string) => photos.list.value.findLast(({ VTYPE }) => VTYPE === slot);

const reading = makeReading(
  async () => {
    const answer = await askPhotos();
    return answer.ok && answer.reply;
  },
  ({ data, datalist = [] }) => {
    isCanSave.value = data?.isCanSave === '1';
    photos.show(datalist.map(photoOf));
    for (const { VTYPE = '', VREMARK = '' } of datalist) if (remarks[VTYPE]) remarks[VTYPE].value = VREMARK;
    draft.start(VBILLNO);
  },
);
function canClick(): boolean {
  if (!isCanSave.peek()) phone.dialogs.toast('当前状态不可编辑！');
  return isCanSave.peek();
}

/** Those that there are, and those that the user has cleared. */
function writtenRemarks() {
  const typed = draft.typed();
  return slots.flatMap((slot) => {
    const id = photoIn(slot)?.id;
    const VREMARK = remarks[slot]!.peek();
    return id && (VREMARK || slot in typed) ? [{ IMGID: String(id), VREMARK }] : [];
  });
}
const handleSubmit = saveQuestion(
  () => '是否保存？',
  () => {
    const vSpareImgRemarkList = writtenRemarks();
    return submit({
      draft,
      post: (quiet) => call('/MarketActivity/SaveSpareImgRemark', { vSpareImgRemarkList }, quiet),
      look: 'send again',
      done: '保存成功！',
      after: () => closeWindow(),
    });
  },
);
const leave = () => (Object.keys(draft.typed()).length ? handleSubmit(true) : closeWindow());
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
        choices={captureIf(canClick, () => isCanSave.value)}
        cross
      />
      {photo?.id ? (
        <ShortTextRow label="备注" value={remarks[slot]!} most={longest} />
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
        {draft.strip()}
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
