import { getUserInfo, readRecord, removeRecord, writeRecord } from '../../common/settings';
import { zorSettings } from '../zor_app_settings';
import type { Report } from './sections';

/** What somebody typed into a report that the service doesn't have yet. It stays on the phone when the app is closed. */
export function draftOf(organ: unknown, dayOrWeek: string) {
  const key = [zorSettings.SystemCode, 'ReportDraft', getUserInfo().userid, organ, dayOrWeek].join('.');
  return {
    read: () => readRecord<Report>(key) ?? {},
    write: (typed: Report) => (Object.keys(typed).length ? writeRecord(key, typed) : removeRecord(key)),
  };
}
