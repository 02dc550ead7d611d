import { type Answers, done } from '../server';
import { type Dealer, dealers, dice } from '../world';
import { compact, offices } from './story';

/** The sales rebates of each dealer and month; an office's are the sum of its dealers'. */

interface Account {
  begin: number;
  granted: number;
  used: number;
}
const accountOf = ({ id }: Dealer, month: string): Account => {
  const roll = dice(Number(id) * 100 + Number(compact(month)));
  const amount = (most: number) => Math.round(roll() * most) * 100;
  return { begin: amount(3000), granted: 80_000 + amount(1800), used: amount(700) };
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
      const half = Math.round(granted / 2);
      const moves: [string, string, number][] = [
        ['05', '返利', half],
        ['12', '抵车款', -used],
        ['21', '返利', granted - half],
      ];
      let current = begin;
      return done(null, [{ N1: begin, N2: granted, N3: used, N4: balance(account), N7: granted }], {
        datalist1: moves.map(([day, VTYPE, amount]) => {
          current += amount;
          return {
            DPAY: `${vYM}-${day}`,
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
