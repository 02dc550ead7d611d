import type { Data, Told } from '../../common/services';

/** A dealer's month: its task, invoices, funds and vehicles, N1 to N11. A flag of 1 says that the progress is behind. */
type Payments = Record<`N${1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11}` | 'NFLAG1' | 'NFLAG2', number> & {
  VDEALERTEXT?: string;
  /** A group's totals bear its name. */
  VBLOCTEXT?: string;
};
export type PaymentRow = Told<Payments>;

declare module '../../common/services' {
  interface Services {
    '/SalQuery/GetFinStatsDataForBloc': (asked: {
      vYm: string;
      dealerID?: string;
      blocID: string;
      companyid?: string;
    }) => Data<{ TopData: Payments[]; totalRecords: Payments[] }>;
  }
}
