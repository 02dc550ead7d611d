/** A new picture of the user himself: taken, then sent with the place where it was taken. */
import { signal } from '@preact/signals';
import { Camera } from 'lucide-preact';
import { type Shot, takePhoto } from '../../common/capture';
import { uploadException } from '../../common/error_report';
import { located } from '../../common/location';
import { phone } from '../../common/phone';
import { call } from '../../common/requests';
import { screen } from '../../common/screen';
import { getUserInfo, setUserInfo } from '../../common/settings';
import { tellUser } from '../../common/ui/message_box';
import { Button, Icon, Page } from '../../common/ui/pieces';
import { closeWindow, fire } from '../../common/windows';
import { HeadPhoto, storedHeadPhoto } from '../head_photo';
import { dealerSettings } from '../zuv_app_settings';

declare module '../../common/windows' {
  interface Screens {
    'launch_dealer/views/my_head_photo': object;
  }
}

const photo = signal<Shot | null>(null);

async function getImageFromCamera() {
  photo.value = (await takePhoto()) ?? photo.value;
}

async function checkSubmitData() {
  const taken = photo.value;
  if (!taken?.base64) return phone.dialogs.toast('请先拍照！');
  const place = await located({ mask: '正在定位..', permission: false });
  if (!place.ok) return place.end === 'noFix' && uploadException('currLocationCB', place.message);
  const user = getUserInfo();
  const answer = await call<{ data: { headPhotoID: string } }>('/SysCommon/SaveHeadPhotoInfo', {
    vCompanyCode: user.companycode,
    vUserName: user.username,
    imgFileData: taken.base64,
    lng: place.point.lng,
    lat: place.point.lat,
  });
  if (!answer.ok) return;
  setUserInfo({ ...user, appicoid: answer.reply.data.headPhotoID });
  await tellUser('头像上传成功！');
  fire('launch_dealer/views/mine', 'refreshHeadPhoto', { imgsrc: taken.path });
  closeWindow();
}

screen('launch_dealer/views/my_head_photo', {
  settings: dealerSettings,
  view: () => (
    <Page title="头像">
      <div class="mine-photo-large">
        <HeadPhoto picture={photo.value?.path ?? storedHeadPhoto()} />
      </div>
      <Button onTap={getImageFromCamera}>
        <Icon icon={Camera} small /> 拍照
      </Button>
      {photo.value && (
        <Button kind="main" onTap={checkSubmitData}>
          提交
        </Button>
      )}
    </Page>
  ),
});
