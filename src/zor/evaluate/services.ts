import type { Data, Rows, Told } from '../../common/services';
import type { Answered } from '../car_scan/services';
import type { QueryType } from './evaluations';

/** Which evaluations: whose, and of which days. */
interface EvaluationQuery {
  vOrgType: string;
  vOrgID: string;
  vBeginDate: string;
  vEndDate: string;
}

/** A slice of the chart: how many evaluations were satisfied, or had the same complaint. */
interface StoredShare {
  name: string;
  value: number;
  /** What the receivers complained of; only the five worst have this text. */
  tips?: string;
}
export type Share = Told<StoredShare>;

interface StoredStatistics {
  indicatorList: StoredShare[];
  satisfactionList: { month: string; value: number; percent: string }[];
}
export type Statistics = Told<StoredStatistics>;

/** A vehicle whose delivery was evaluated. */
interface EvaluatedVehicle {
  /** The number of its receipt. */
  VWHJOBNO: string;
  /** @unconfirmed What was delivered, where and when, and "1" when the receiver was content. */
  VVIN: string;
  VPRODUCTNAME: string;
  VPLACENAME: string;
  DRECEIVE: string;
  VSATISFIED: string;
}
/** A row in a list of evaluations. By the kind of list it has a vehicle's fields, or a name with counts. */
interface Evaluated extends Partial<EvaluatedVehicle> {
  VEVALUATEDESC?: string;
  NDEALERID?: string;
  /** 2: a dealer, 3: a conversion warehouse. */
  VUNIT?: string;
  /** @unconfirmed The names of the receiving unit, the carrier and the receiving location. */
  VUNITNAME?: string;
  NTRUID?: string;
  VTRUNAME?: string;
  NBRANCHID?: string;
  VBRANCHNAME?: string;
  /** @unconfirmed How many evaluations there are, and how many of them found something wanting. */
  NTOTAL?: number;
  NBAD?: number;
}
export type EvaluatedRow = Told<Evaluated>;

declare module '../../common/services' {
  interface Services {
    '/CarCheckCount/GetEvaluateStatistic': (query: EvaluationQuery) => Data<StoredStatistics>;
    /** With the text of an item as `vQueryKey`, the service lists the vehicles with a complaint about that item. */
    '/CarCheckCount/GetEvaluateList': (
      query: EvaluationQuery & { vQueryType: QueryType; vQueryKey?: string },
    ) => Rows<Evaluated>;
    '/CarCheckCount/GetEvaluateCarList': (query: EvaluationQuery) => Rows<EvaluatedVehicle>;
    '/CarCheckCount/GetEvaluateDetail': (receipt: { vWHjobno: string }) => Rows<Answered>;
  }
}
