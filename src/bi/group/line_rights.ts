import { isSet, leadsGroupOf, mappedUser } from '../../common/mapped_user';
import { GetZORUserInfo } from '../../common/module_users';
import { lineName } from '../measures';
import { queryDay } from '../months';
import type { PickItem } from '../pickers';
import type { Query } from '../question';
import { dealerSide, dealerUser, isMakerSide, type MeasureTab } from './selection';
import type { Environment, HomePath, RightsPath } from './services';

/**
 * How to ask what a user may look at. The answer doesn't depend on the line and the area, but the service wants some.
 */
export function rightsQuery(isMaker: boolean, vYmd: string): Query<RightsPath> {
  if (isMaker)
    return [
      '/SalQuery/GetDETAILDataByQueryType',
      { vQueryType: 'ENV', vYmd, ncompanyflage: 0, vpx: 'QY', vtype: '东部' },
    ];
  const { userid: nopratorid, companyid: vcompanyid, group } = dealerUser();
  const leads = leadsGroupOf(mappedUser().dealer) && vcompanyid !== '-1';
  return [
    `/SalQuery/Get${leads ? 'Group' : ''}DETAILDataByQueryTypeZUV`,
    { vQueryType: 'NENV', vYmd, nopratorid, ndealerid: leads ? group : 0, vpx: 'QY', vcompanyid },
  ];
}

/** What a user may look at; what stands first is shown first. */
export const rightsOf = ({ VPX = [], VCOMPANYFLAG = [], VAREA = [] }: Environment) => ({
  lines: VPX.map(({ VALUE2: code = '', TYPE = '' }) => ({ code, name: lineName(code) ?? TYPE })),
  companies: VCOMPANYFLAG.map(
    ({ DATA_OPTIONS = '', TEXT = '', data_options = DATA_OPTIONS, text = TEXT }): PickItem => ({ data_options, text }),
  ),
  areas: VAREA.map(({ data_options = '', text = '' }): PickItem => ({ data_options, text })),
});
type Rights = ReturnType<typeof rightsOf>;

/**
 * The message for a user whose rights are not enough; undefined if they are enough. Only the maker's staff need areas.
 * @outside A user who has areas, but lacks either lines or companies, gets no message: the text is empty.
 */
export function lacking({ lines, companies, areas }: Rights, isMaker: boolean): string | undefined {
  if (lines.length && companies.length && (areas.length || !isMaker)) return undefined;
  const nothing = !lines.length && !companies.length;
  if (nothing && !(isMaker && areas.length)) return '你没有任何品系，以及商代处授权！';
  return nothing || !areas.length ? '您没有商代处授权！' : '';
}

/**
 * The title for a user with a single product line: the company and the line. While all of a dealer's companies are
 * shown together, the one for ordinary vehicles is named.
 */
export function singleTitle({ lines: [line], companies: [first, ordinary = first] }: Rights, isMaker: boolean) {
  const company = isMaker || isSet(first?.data_options) ? first : ordinary;
  return `${company?.text}-${line?.name}`;
}

interface Chosen {
  month: string;
  line: string;
  company: PickItem;
  area: PickItem;
  tab: MeasureTab;
}
/** The current choice, as the screens behind the front page receive it. */
export function selectionOf({ lines, companies }: Rights, isMaker: boolean, chosen: Chosen) {
  const { month, line, company, area, tab } = chosen;
  const shared = {
    dateName: month,
    dateValue: queryDay(month),
    areaName: area.text,
    areaValue: area.data_options,
    nav_active_code: line,
    nav_active_name: lines.find(({ code }) => code === line)?.name ?? '',
    content_select: tab,
    companyflage: company.data_options || 0,
  };
  const nobody = { ZUV_ZOR_UserID: '', ZUV_ZOR_UserCode: '', ZUV_ZOR_UserName: '' };
  if (isMaker) return { ...shared, ...nobody, dealerid: '', dealeridName: '', ndealerid: 0, zy_ndealerid: 0 };
  const { userid, usercode, username } = GetZORUserInfo()!.userinfo;
  return {
    ...shared,
    ZUV_ZOR_UserID: userid,
    ZUV_ZOR_UserCode: usercode,
    ZUV_ZOR_UserName: username,
    dealerid: company.data_options || 0,
    dealeridName: company.text,
    // The list begins with all companies together. The second entry is the company for ordinary vehicles, the third the
    // one for special-purpose vehicles.
    ndealerid: companies[1]?.data_options || 0,
    zy_ndealerid: companies[2]?.data_options || 0,
  };
}

/** How to ask for all figures of one product line. */
export function homeQuery(selection: ReturnType<typeof selectionOf>): Query<HomePath> {
  const { dateValue: vYmd, nav_active_code: vpx, companyflage: ncompanyflage, areaValue } = selection;
  if (isMakerSide(selection))
    return ['/SalQuery/GetHomeData', { vYmd, ncompanyflage, vpx, vtype: areaValue || '东部' }];
  const { isGroup, who, vcompanyid } = dealerSide(selection);
  // This service has a spelling of its own for the user's id.
  const { nopratorid: noperatorid, ...ids } = who;
  return [`/SalQuery/GetHomeData_WG_ZT_${isGroup ? 'Group_' : ''}NDMS`, { vYmd, noperatorid, ...ids, vpx, vcompanyid }];
}
