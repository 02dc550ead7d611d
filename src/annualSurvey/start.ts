/**
 * The report of a vehicle's on-board diagnosis. The phone's native part opens this page by itself, without the shell
 * around it, tells it what was found, and fetches a picture of the report.
 */
import type { DetectionInfo } from './detection';
import { drawReport } from './report';
import { getScreenshot } from './screenshot';

declare global {
  interface Window {
    /** The native part. */
    client?: { getDetectionData?(): string | DetectionInfo; onBackPressed?(): void };
    getDetectionImgString?: () => string;
  }
}
declare const __INSPECTION_BADGES__: string;

function setRem() {
  document.documentElement.style.fontSize = `${32 * Math.min(document.documentElement.clientWidth / 750, 2)}px`;
}
setRem();
addEventListener('resize', setRem);

function read(): DetectionInfo {
  try {
    const data = window.client?.getDetectionData?.();
    return (typeof data === 'string' ? JSON.parse(data) : data) ?? {};
  } catch (error) {
    console.error('检测数据无法读取', error);
    return {};
  }
}

let photoUrl = '';
window.getDetectionImgString = () => photoUrl;

const report = drawReport(read(), __INSPECTION_BADGES__);
document.body.append(report);
scrollTo(0, 0);
/** By then the badge has come, or it never will. */
setTimeout(async () => {
  try {
    photoUrl = await getScreenshot(report);
  } catch (error) {
    console.error('报告图片生成失败', error);
  }
}, 1000);
