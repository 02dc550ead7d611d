import { errorText, logError } from '../../common/log';
import { phone } from '../../common/phone';

/** The most bytes that WeChat takes as a thumbnail. */
const most = 32 * 1024;
/** How often a picture that is larger is halved. Then it goes as it is. */
const passes = 6;

/**
 * The file of a picture that is small enough to go with a shared page. Null when it can't be made; when the picture
 * itself can't be read, the user is told.
 */
export async function thumbnailOf(picture: string): Promise<string | null> {
  let path = picture.replace(/^file:\/\//, '');
  const size = async () => {
    const file = await phone.files.read(path);
    if (!file) throw new Error('文件不存在');
    return file.size;
  };
  try {
    if ((await size()) <= most) return path;
  } catch (error) {
    phone.dialogs.toast(`读取拍照文件错误：${errorText(error)}`);
    return null;
  }
  const to = `_doc/upload/${path.split('/').at(-1)}`;
  try {
    let pass = 0;
    do {
      path = await phone.camera.compress(path, { quality: 40, width: '50%', to });
      pass++;
    } while (pass < passes && (await size()) > most);
    return path;
  } catch (error) {
    logError('压缩封面失败', error);
    return null;
  }
}
