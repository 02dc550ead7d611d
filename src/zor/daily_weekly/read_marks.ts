import { getUserInfo, readRecord, writeRecord } from '../../common/settings';
import { zorSettings } from '../zor_app_settings';

/** Some weeks' worth for somebody who reads all offices. */
const most = 1000;
const key = () => [zorSettings.SystemCode, 'ReportsRead', getUserInfo().userid].join('.');

/** The reports that the user has opened on this phone, the newest first. */
export const readMarks = () => readRecord<string[]>(key()) ?? [];
export function markRead(report: string): string[] {
  const marks = [report, ...readMarks().filter((other) => other !== report)].slice(0, most);
  writeRecord(key(), marks);
  return marks;
}
