import type { Check } from '../../common/checks';
import { type CallOptions, call } from '../../common/requests';
import { isMobile } from '../../common/text';
import type { Entry } from '../../common/ui/entries';
import { choiceOf, unchosen } from '../choice_row';
import { newKind, readKind, type TruckKind } from '../truck_kind';
import type { ToldOpportunity, ToldWalkIn } from './services';

/** Somebody who may buy a used truck. The fields are the service's. */
export interface Opportunity extends TruckKind {
  /** Empty until the service has it. */
  VCus: string;
  VCusName: string;
  CCusMobile: string;
  VSex: string;
  OneTouchType: Entry;
  NewsSource: Entry;
  HopeFul: Entry;
  KnockdownTime: string;
  PerRemark: string;
  Budget: string;
  CustomerPre: string;
  ChanceRemark: string;
  OSoupCode: string;
}
export const newOpportunity: Opportunity = {
  VCus: '',
  VCusName: '',
  CCusMobile: '',
  /** @outside A new form starts with "女". */
  VSex: '02',
  OneTouchType: unchosen,
  NewsSource: unchosen,
  HopeFul: unchosen,
  KnockdownTime: '',
  PerRemark: '',
  Budget: '',
  CustomerPre: '',
  ChanceRemark: '',
  ...newKind,
  OSoupCode: '',
};

const sexOf = (code?: string) => (code === '01' ? '01' : '02');

/** The service's record: each choice is a code, with its name in a field of its own. */
export function readOpportunity(told: ToldOpportunity): Opportunity {
  return {
    VCus: told.VCUS ?? '',
    VCusName: told.VCUSNAME ?? '',
    CCusMobile: told.CCUSMOBILE ?? '',
    VSex: sexOf(told.VSEX),
    OneTouchType: choiceOf(told.ONETOUCHTYPE, told.ONETOUCHTYPEDESC),
    NewsSource: choiceOf(told.NEWSSOURCE, told.NEWSSOURCEDESC),
    HopeFul: choiceOf(told.HOPEFUL, told.HOPEFULDESC),
    KnockdownTime: told.KNOCKDOWNTIME ?? '',
    PerRemark: told.PERREMARK ?? '',
    Budget: told.BUDGET ?? '',
    CustomerPre: told.CUSTOMERPRE ?? '',
    ChanceRemark: told.CHANCEREMARK ?? '',
    OVBrandCode: choiceOf(told.OVBRANDCODE, told.OVBRANDCODEDESC),
    OCageCode: choiceOf(told.OCAGECODE, told.OCAGECODEDESC),
    OVSeriesCode: choiceOf(told.OVSERIESCODE, told.OVSERIESCODEDESC),
    OCtypeCode: choiceOf(told.OCTYPECODE, told.OCTYPECODEDESC),
    ODriveCode: choiceOf(told.ODRIVECODE, told.ODRIVECODEDESC),
    OCarTypeCode: choiceOf(told.OCARTYPECODE, told.OCARTYPECODEDESC),
    OSoupCode: told.OSOUPCODE ?? '',
  };
}
/** What is known of a customer since he walked in. */
export const ofWalkIn = (told: ToldWalkIn): Partial<Opportunity> => ({
  VSex: sexOf(told.VSEX),
  OneTouchType: choiceOf(told.TOUCHTYPE),
  NewsSource: choiceOf(told.NEWSSOURCE),
  ...readKind(told),
  OSoupCode: told.OSOUPCODE ?? '',
});

/** `PKey`: the walk-in customer that it is made from. */
export type SavedOpportunity = { [Field in keyof Opportunity]: string } & { PKey?: string };
/** @outside The check of the sex, which the form always has. */
export const checkOpportunity = (record: SavedOpportunity): Check[] => [
  [!record.VCusName, '请填写客户名称！', '客户名称'],
  [!record.CCusMobile, '请填写客户手机！', '客户手机'],
  [!isMobile(record.CCusMobile), '手机号不正确，请重新输入！', '客户手机'],
  [!record.VSex, '请选择性别！', '性别'],
  [!record.OneTouchType, '请选择首次接触方式！', '首次接触'],
  [!record.NewsSource, '请选择信息来源！', '信息来源'],
  [!record.HopeFul, '请选择有望确度！', '有望确度'],
  [!record.KnockdownTime, '请选择预计成交日期！', '预计成交'],
];
export const SaveSalesOpportunity = (record: SavedOpportunity, options?: CallOptions) =>
  call(
    '/SalesOpportunity/SaveSalesOpportunity',
    { ...record, UpdateOn: new Date().toISOString() },
    { checks: checkOpportunity(record), ...options },
  );

export const getSalesOpportunityInfo = ({ vcus }: { vcus: string }, options?: CallOptions) =>
  call('/SalesOpportunity/getSalesOpportunityInfo', { vcus }, { checks: [[!vcus, '丢失vcus！']], ...options });

export const getDataLists = (options?: CallOptions) => call('/SalesOpportunity/getDataLists', {}, options);

export const getCageList = ({ brandcode }: { brandcode: string }) =>
  call('/SalesOpportunity/getCageList', { brandcode }, { checks: [[!brandcode, '请先选择厂商！']] });
export const getCtypeList = ({ seriescode }: { seriescode: string }) =>
  call('/SalesOpportunity/getCtypeList', { seriescode }, { checks: [[!seriescode, '请先选择品系！']] });
export type KindCodes = Record<'seriescode' | 'brandcode' | 'cagecode' | 'ctypecode' | 'drivecode', string>;
export const getCarTypeList = (codes: KindCodes) =>
  call('/SalesOpportunity/getCarTypeList', codes, {
    checks: [
      [!codes.brandcode, '请选择厂家！'],
      [!codes.cagecode, '请选择驾驶室类型！'],
      [!codes.seriescode, '请选择品系！'],
      [!codes.ctypecode, '请选择品系车型！'],
      [!codes.drivecode, '请选择驱动！'],
    ],
  });

export interface ProspectSearch {
  /** Part of a customer's name, of his number or of the truck that he wants. */
  filterStr: string;
  nPageIndex: number;
}
const nPageSize = '20';
/** @outside The checks, which no list here fails. `vChanceState`: "01" for those who may still buy, "02" for the lost. */
export const getSalesOpportunityList = ({
  filterStr,
  vChanceState,
  nPageIndex,
}: ProspectSearch & { vChanceState: string }) =>
  call(
    '/SalesOpportunity/getSalesOpportunityList',
    { filterStr, vChanceState, nPageIndex, nPageSize },
    {
      checks: [
        [!vChanceState, '丢失vChanceState！'],
        [!nPageIndex, '丢失nPageIndex！'],
      ],
    },
  );
/** @outside The checks, which no list here fails. `rsType`: "01" for today's follow-ups, "02" overdue, "03" lost. */
export const getSalesPlanList = ({ filterStr, rsType, nPageIndex }: ProspectSearch & { rsType: string }) =>
  call(
    '/SalePlan/getSalesPlanList',
    { filterStr, rsType, nPageIndex, nPageSize },
    {
      checks: [
        [!rsType, '丢失rsType！'],
        [!nPageIndex, '丢失nPageIndex！'],
      ],
    },
  );
