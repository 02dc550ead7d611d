import { keepPicture } from '../pictures';
import { type Answers, done } from '../server';
import { people } from '../world';

const news = '· 菜单上直接显示待处理数量\n· 拍照后可立即查看，网络恢复后自动重新上传\n· 修复了若干问题';

export default {
  zuv: {
    '/SysCommon/UserLogout': () => done(),
    '/SysCommon/SaveHeadPhotoInfo': ({ vUserName, imgFileData }) => {
      const photo = keepPicture(imgFileData);
      const person = people.find(({ name }) => name === vUserName);
      if (person) person.photo = photo;
      return done({ headPhotoID: photo });
    },
  },
  zor: {
    '/SysCommon/UserLogout': () => done(),
    '/SysCommon/SaveOpinionInfo': () => done(),
    '/SysCommon/GetVersionDesc': ({ vVersion }) => done({ vAppVersionDesc: `${vVersion} 更新内容\n${news}` }),
  },
} satisfies Answers;
