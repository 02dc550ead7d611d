import { addMonth } from '../../src/common/weeks';
import { type Answers, done } from '../server';
import { type Dealer, dayAgo, dealers, dice } from '../world';
import { compact, offices } from './story';

/** The sales rebates of each dealer and month; an office's are the sum of its dealers'. */

interface Account {
  begin: number;
  granted: number;
  used: number;
}
/** What a dealer has left from the months before. */
const leftFor = ({ id }: Dealer, month: string) => {
  const roll = dice(Number(id) * 100 + Number(compact(month)));
  // The first numbers of neighbouring months are much alike.
  roll();
  return Math.round(roll() * 700) * 100;
};
const nextOf = (month: string) => addMonth(`${compact(month)}01`, 1).slice(0, 7);
/** What has come and gone in a month, until today. */
const movesOf = (dealer: Dealer, month: string): [string, string, number][] => {
  const granted = 80_000 + leftFor(dealer, nextOf(month));
  const half = Math.round(granted / 2);
  const moves: [string, string, number][] = [
    [`${month}-05`, '返利', half],
    [`${month}-12`, '返利', granted - half],
    [`${month}-21`, '抵车款', -80_000 - leftFor(dealer, month)],
  ];
  return moves.filter(([day]) => day <= dayAgo(0));
};
const accountOf = (dealer: Dealer, month: string): Account => {
  const amounts = movesOf(dealer, month).map(([, , amount]) => amount);
  const total = (sign: number) => amounts.reduce((all, amount) => all + Math.max(0, sign * amount), 0);
  return { begin: leftFor(dealer, month), granted: total(1), used: total(-1) };
};
const balance = ({ begin, granted, used }: Account) => begin + granted - used;
const sum = (accounts: Account[], amountOf: (account: Account) => number) =>
  accounts.reduce((all, account) => all + amountOf(account), 0);
const rowOf = (name: string, accounts: Account[]) => ({
  VNAME: name,
  N2: sum(accounts, ({ granted }) => granted),
  N3: sum(accounts, ({ used }) => used),
  N4: sum(accounts, balance),
});

export default {
  zor: {
    '/SalesRebate/GetMfrsSalesRebateList': ({ vYM, vSearchType, vBusinessID }) =>
      done(
        null,
        vSearchType === '1'
          ? offices.map((office) => ({
              ...rowOf(
                office.name,
                office.dealers.map((dealer) => accountOf(dealer, vYM)),
              ),
              NORGID: office.id,
              NCLICKFLAG: office.dealers.length ? 1 : 0,
            }))
          : offices
              .find(({ id }) => id === vBusinessID)
              ?.dealers.map((dealer) => ({ ...rowOf(dealer.name, [accountOf(dealer, vYM)]), NORGID: dealer.id })),
      ),
    '/SalesRebate/GetDelaerSalesRebateInfo': ({ vYM, vZorDealerID }) => {
      const dealer = dealers.find(({ id }) => id === vZorDealerID);
      if (!dealer) return done(null, [], { datalist1: [] });
      const account = accountOf(dealer, vYM);
      const { begin, granted, used } = account;
      let current = begin;
      return done(null, [{ N1: begin, N2: granted, N3: used, N4: balance(account), N7: granted }], {
        datalist1: movesOf(dealer, vYM).map(([DPAY, VTYPE, amount]) => {
          current += amount;
          return {
            DPAY,
            VTYPE,
            NIN: amount < 0 ? '' : amount,
            NOUT: amount < 0 ? -amount : '',
            NBALANCE: current,
          };
        }),
      });
    },
  },
} satisfies Answers;
