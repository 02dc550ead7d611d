/**
 * The report of a vehicle's on-board diagnosis. The phone's native part opens this page by itself, without the shell
 * around it, tells it what was found, and fetches a picture of the report.
 */
import type { DetectionInfo } from './detection';
import { drawReport } from './report';
import { getScreenshot } from './screenshot';

declare global {
  interface Window {
    /** The phone's native part. `onBackPressed` is for the error page, `hybrid/error/404/index.html`. */
    client?: { getDetectionData?(): string | DetectionInfo; onBackPressed?(): void };
    /** The native part asks for the report's picture by this: a data URL, or an empty text before there is one. */
    getDetectionImgString?: () => string;
  }
}
/** Where the pictures of the result lie; the build fills it in. */
declare const __INSPECTION_BADGES__: string;

/** The page is measured in `rem`: 32px where it is 750px wide, and never more than twice that. */
function setRem() {
  document.documentElement.style.fontSize = `${32 * Math.min(document.documentElement.clientWidth / 750, 2)}px`;
}
setRem();
addEventListener('resize', setRem);

function read(): DetectionInfo | undefined {
  try {
    const data = window.client?.getDetectionData?.();
    const info = typeof data === 'string' ? JSON.parse(data) : data;
    if (info && Object.keys(info).length) return info;
  } catch (error) {
    console.error('检测数据无法读取', error);
  }
  return undefined;
}

let photoUrl = '';
window.getDetectionImgString = () => photoUrl;

/**
 * Draws the report, and makes its picture a second later.
 * @outside The second. `getScreenshot` waits for the badge by itself.
 */
function show(info: DetectionInfo) {
  const report = drawReport(info, __INSPECTION_BADGES__);
  document.body.append(report);
  scrollTo(0, 0);
  setTimeout(async () => {
    try {
      photoUrl = await getScreenshot(report);
    } catch (error) {
      console.error('报告图片生成失败', error);
    }
  }, 1000);
}
const info = read();
if (info) show(info);
// Without data the report would say that the vehicle has failed, so none is drawn.
else
  document.body.append(
    Object.assign(document.createElement('p'), { className: 'nothing', textContent: '未读取到检测数据' }),
  );
