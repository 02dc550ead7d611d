import { type Answers, done, refused } from '../server';
import { boundToEast, withoutRights } from './scopes';
import { companies } from './story';

const entries = (list: readonly { code: string; name: string }[]) =>
  list.map(({ code, name }) => ({ VDICTCHILD: code, VDICTCHILDNAME: name }));

/** The dashboards' lists of choices. */
const dictionaries: Record<string, { VDICTCHILD: string; VDICTCHILDNAME: string }[]> = {
  APPCOMPANY: entries([{ code: '0', name: '全国' }, ...companies]),
  APP_DEALER_AREA: entries([
    { code: '东部', name: '东部' },
    { code: '西部', name: '西部' },
  ]),
};
/** The companies that somebody may look at. */
const companiesOf = (userid: string) =>
  dictionaries.APPCOMPANY!.filter(({ VDICTCHILD }) =>
    userid === boundToEast ? VDICTCHILD === '1' : userid !== withoutRights,
  );
const dictionary = ({ vDict }: { vDict: string }) =>
  dictionaries[vDict] ? done(null, dictionaries[vDict]) : refused(`没有数据字典 ${vDict}`);

export default {
  bi: {
    '/SysCommon/GetDictionaryByCode': dictionary,
    '/SysCommon/GetDictionaryByCodeAndOperaId': (_asked, { userid }) => done(null, companiesOf(userid)),
  },
} satisfies Answers;
