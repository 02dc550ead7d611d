import type { Data, Done, Rows, Told } from '../../common/services';
import type { StoredKind } from '../services';
import type { KindName } from '../truck_kind';
import type { followUpData } from './follow_up';
import type { KindCodes, Opportunity, ProspectSearch, SavedOpportunity } from './sales_opportunity';
import type { WalkIn, walkInData } from './walk_in';

interface Customer {
  PKEY: string;
  VCUSNAME: string;
  CCUSMOBILE: string;
  OCARTYPENAME: string;
}
/** Somebody who has walked in, in the list. */
export type CustomerRow = Told<Customer>;

interface ListEntry {
  VDICTCHILD: string;
  VDICTCHILDNAME: string;
}
/** An entry of a list to choose from. */
export type ToldEntry = Told<ListEntry>;
/** What the lists of opportunities and of follow-ups tell of a customer. */
interface Prospect {
  VCUS: string;
  VCUSNAME: string;
  CCUSMOBILE: string;
  OCARTYPENAME: string;
}
interface ListedOpportunity extends Prospect {
  KNOCKDOWNTIME: string;
}
interface ListedPlan extends Prospect {
  REMARKGOAL: string;
  /** So many days overdue. */
  LASTDAY: number;
}
export type ToldProspect = Told<Prospect>;
export type OpportunityRow = Told<ListedOpportunity>;
export type PlanRow = Told<ListedPlan>;
interface Holder {
  VCUS: string;
  /** @unconfirmed tells whether a new opportunity was stored when its answer got lost */
  VCUSNAME: string;
}
interface PagedSearch extends ProspectSearch {
  nPageSize: string;
}
type Counted<Row> = Data<{ totalnum: string }> & Rows<Row>;

/** A visit has the form's fields, in capitals. All choices but the truck's kind come by their codes alone. */
type StoredWalkIn = { [Field in Exclude<keyof WalkIn, KindName> as Uppercase<Field>]: string } & StoredKind;
export type ToldWalkIn = Told<StoredWalkIn>;
/** An opportunity has its form's fields, in capitals, and the name of each choice in a field of its own. */
type StoredOpportunity = {
  [Field in keyof Opportunity as Opportunity[Field] extends string
    ? Uppercase<Field>
    : Uppercase<Field> | `${Uppercase<Field>}DESC`]: string;
};
export type ToldOpportunity = Told<StoredOpportunity>;

interface StoredPlan {
  PKEY: string;
  UPDATEON: string;
  VCUS: string;
  FOLLOWTYPE: string;
  NOWLEVEL: string;
  NOWLEVELNAME: string;
  REMARKGOALNEXT: string;
  APPROVE: string;
  /** @unconfirmed The steps of a sale, which the user ticks: "01" the truck was seen, "02" tried, "03" priced. */
  PROCESSSAL: string;
  DEFEATEFLAG: string;
  DEFEATEWHY: string;
  DEFEATEWHYNAME: string;
  DEFEATEREMARK: string;
}
export type ToldPlan = Told<StoredPlan>;

declare module '../../common/services' {
  interface Services {
    '/CustomerList/GetCustomerList': (search: {
      searchCondition: string;
      rows: number;
      page: number;
    }) => Rows<Customer>;
    '/CustomerList/GetCustomerMessage': (customer: { mobile: string }) => Rows<StoredWalkIn>;
    /** Who has this number. */
    '/CustomerList/GetCount': (number: { cusTel: string }) => Rows<{ PKEY: string }>;
    '/CustomerList/SaveCollectorInfo': (
      visit: ReturnType<typeof walkInData>,
    ) => Data<{ PKey: string; UpdateOn: string }>;

    '/SalesOpportunity/getSalesOpportunityList': (
      search: PagedSearch & { vChanceState: string },
    ) => Counted<ListedOpportunity>;
    '/SalesOpportunity/getSalesOpportunityInfo': (opportunity: { vcus: string }) => Rows<StoredOpportunity>;
    /** Who has this number. */
    '/SalesOpportunity/GetCount': (number: { cusTel: string }) => Rows<Holder>;
    '/SalesOpportunity/SaveSalesOpportunity': (opportunity: SavedOpportunity & { UpdateOn: string }) => Done;
    '/SalesOpportunity/getDataLists': () => Data<{
      InfoSourceList: ListEntry[];
      DictChildList: ListEntry[];
      BrandList: ListEntry[];
      SeriesList: ListEntry[];
      DriveList: ListEntry[];
    }>;
    '/SalesOpportunity/getCageList': (of: { brandcode: string }) => Rows<ListEntry>;
    '/SalesOpportunity/getCtypeList': (of: { seriescode: string }) => Rows<ListEntry>;
    '/SalesOpportunity/getCarTypeList': (of: KindCodes) => Rows<ListEntry>;

    '/SalePlan/getSalesPlanList': (search: PagedSearch & { rsType: string }) => Counted<ListedPlan>;
    '/SalePlan/GetSalesPlanMessage': (customer: { VCUS: string }) => Rows<StoredPlan>;
    /** How many days may pass until a customer of this level is asked again. */
    '/SalePlan/GetIntervalDays': (level: { code: string }) => Rows<{ JGDAYS: number }>;
    '/SalePlan/SaveFollowResult': (
      followUp: ReturnType<typeof followUpData>,
    ) => Data<{ PKEY: string; UpdateOn: string }>;
  }
}
