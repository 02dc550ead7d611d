import { noFilter } from '../../src/zor/customer_management/map_filter';
import { newDaily, newWeekly } from '../../src/zor/daily_weekly/records';
import type { Report } from '../../src/zor/daily_weekly/services';
import type { Samples } from '../samples';
import { dayAgo, dealers } from '../world';
import { careVisitIn, recordId } from './care_visits';
import { accountWithVisits, visitIn } from './key_accounts';
import { dailyReports, reportingOffices, weeklyReports } from './reports';
import { compact } from './story';

const own = reportingOffices[0]!;
const office = reportingOffices[1]!;
const writer = { userid: '601', companyid: '10', companycode: '', username: '', usercode: '' };
const organ = { vorgtype: 'A10', norgid: own.id };
/** Yesterday, which most offices have reported. */
const day = () => dayAgo(1);
const daily = () => dailyReports(day(), office.id)[0]!;
/** Last week's report. */
const weekly = () => weeklyReports('', office.id)[1]!;
/** Report sections and review screens both get what they show as `amountType`. */
const section = (report: () => object) => () => ({ amountType: { detail_data: report() } });
const reviewed =
  <T>(selection: () => T) =>
  () => ({ amountType: selection() });

const region = () => ({ vCurDate: day(), areaID: '-1' });
const inOffice = () => ({
  vCurDate: day(),
  // Any ids will do: they only say that there are both reports.
  DETAILDATA: { NORGAN: office.id, VORGANNAME: office.name, DAILYID: '1', WEEKLYID: '1' },
});
const ofDay = () => ({ vymd: compact(day()), area: '-1', firstDay: '' });
const ofWeek = () => ({ vymd: String(weekly().VMONWEEK), area: '-1', firstDay: String(weekly().DBEGION) });
const shown = (detail_data: Report) => ({ detail_data, NORGAN: office.id, vymd: compact(day()) });

const account = () => ({ VKAID: accountWithVisits().id });
const care = (state: string) => {
  const { id, level } = careVisitIn(state);
  return { nDetailid: id, level };
};
const careRecord = (state: string) => recordId(careVisitIn(state));

export const samples: Samples = {
  dealer: {
    'zor/views/customer_management/visit_record_list': () => ({}),
    'zor/views/customer_management/editVisit': () => ({
      vVisitID: visitIn('15').id,
      vZorDealerId: dealers[0]!.id,
      editType: '02',
    }),
    'zor/views/customer_visit/customer_visit_list': () => ({}),
    'zor/views/customer_visit/edit_customer_visit': () => care('02'),
    'zor/views/customer_visit/check_customer_visit': () => care('03'),
    'zor/views/customer_visit/select_visit_bill': () => ({
      vSonID: '',
      vNqty: 2,
      publicDataList: {},
      vactivitylevel: 'C',
    }),
    'zor/views/customer_visit/send_text_message': () => ({ VCUSCODE: '30002', ID2: careRecord('02') }),
    'zor/views/customer_visit/collect_visit_photo': () => ({ nMainId: careRecord('02') }),
  },
  maker: {
    'zor/views/customer_management/customer_visit_list': () => ({ MenuParam: '{"vOprtType":"1"}' }),
    'zor/views/customer_management/visit_audit_list': () => ({}),
    'zor/views/customer_management/customer_map': () => ({}),
    'zor/views/customer_management/map_filter': () => ({ ...noFilter, selectLevelIndex: '0', levelCode: '05' }),
    'zor/views/customer_management/home': account,
    'zor/views/customer_management/business_information': account,
    'zor/views/customer_management/management_information': account,
    'zor/views/customer_management/cooperative_information': account,
    'zor/views/customer_management/institutional_framework': account,
    // The person's id begins with the account's.
    'zor/views/customer_management/resume': () => ({ vID: `${account().VKAID}1` }),

    'zor/views/daily_weekly/daily': () => ({}),
    'zor/views/daily_weekly/daily_add': () => ({
      DETAILDATA: { data: newDaily(writer, dayAgo(0), [daily()], organ), isSave: 1 },
    }),
    'zor/views/daily_weekly/daily_sales': section(daily),
    'zor/views/daily_weekly/daily_market': section(daily),
    'zor/views/daily_weekly/daily_work': section(daily),
    'zor/views/daily_weekly/weekly': () => ({}),
    'zor/views/daily_weekly/weekly_add': () => ({
      DETAILDATA: { data: newWeekly(writer, organ), isSave: 1, weekBValue: compact(dayAgo(-28)), selectWeeks: [] },
    }),
    'zor/views/daily_weekly/weekly_work': section(weekly),
    'zor/views/daily_weekly/weekly_dynamics': section(weekly),
    'zor/views/daily_weekly/weekly_marketing': section(weekly),
    'zor/views/daily_weekly/weekly_support': section(weekly),

    'zor/views/daily_weekly/report_tab': () => ({}),
    'zor/views/daily_weekly/report_daily': region,
    'zor/views/daily_weekly/report_weekly': region,
    'zor/views/daily_weekly/statistic': () => ({}),
    'zor/views/daily_weekly/statistic_detali_tab': inOffice,
    'zor/views/daily_weekly/statistic_daily_detail': inOffice,
    'zor/views/daily_weekly/statistic_weekly_detail': inOffice,
    'zor/views/daily_weekly/service_weekly': () => ({}),

    'zor/views/daily_weekly/work_tab': () => ({}),
    'zor/views/daily_weekly/work_daily': reviewed(ofDay),
    'zor/views/daily_weekly/work_tab_detail': reviewed(ofWeek),
    'zor/views/daily_weekly/work_weekly_dynamics': reviewed(ofWeek),
    'zor/views/daily_weekly/work_weekly_marketing': reviewed(ofWeek),
    'zor/views/daily_weekly/work_weekly_support': reviewed(ofWeek),
    'zor/views/daily_weekly/work_detail_tab': () => ({
      DETAILDATA: { data: { NORGAN: office.id, NORNAME: office.name }, type: 'day', ...ofDay() },
    }),
    // This window reads the day's report by itself, so it gets none.
    'zor/views/daily_weekly/work_daily_detail': reviewed(() => shown({})),
    'zor/views/daily_weekly/work_weekly_detail': reviewed(() => shown(weekly())),
  },
};
