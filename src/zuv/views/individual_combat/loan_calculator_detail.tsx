/** One result of the consumer loan calculator, for the customer to see, and what falls due each month. */
import { Truck } from 'lucide-preact';
import { instalmentOf, paymentsOf } from '../../../common/loan/loan';
import { LoanHead, PaymentsCard } from '../../../common/loan/schedule';
import { screen } from '../../../common/screen';
import { Card, Facts, Icon, Page, Tag } from '../../../common/ui/pieces';
import { Sums } from '../../../common/ui/sums';
import { paramsOf } from '../../../common/windows';
import { type ConsumerLoan, loanOf, money, type resultsOf } from '../../individual_combat/consumer_loan';

type Detail = Pick<
  ConsumerLoan,
  | 'modelsValue'
  | 'carPrice'
  | 'discountUpperLimit'
  | 'initPayPercent'
  | 'loanMonthsName'
  | 'insurance'
  | 'monthRates'
  | 'delayMonths'
  | 'loanDate'
> &
  ReturnType<typeof resultsOf>;
declare module '../../../common/windows' {
  interface Screens {
    'zuv/views/individual_combat/loan_calculator_detail': { params: Detail };
  }
}

const given = paramsOf('zuv/views/individual_combat/loan_calculator_detail') as Detail;
const loan = loanOf(given, given.initPayAmount);
/**
 * How many months cost interest only, before the first instalment.
 * @outside With none, their card stays and is empty.
 */
const { buffer } = loan;
const payments = paymentsOf(loan);
const schedule = { loanDate: given.loanDate, money };

screen('zuv/views/individual_combat/loan_calculator_detail', {
  view: () => (
    <Page
      title="贷款明细"
      top={
        <LoanHead>
          {given.modelsValue && (
            <Tag>
              <Icon icon={Truck} small />
              {given.modelsValue}
            </Tag>
          )}
          <Sums large of={{ '车辆总价(万)': given.carPrice, '贷款金额(万)': given.loanAmount }} />
          <Sums
            of={{
              '月供(元)': given.monthPayAmount,
              '首付合计(元)': given.downPaymentSum,
              '还款总额(元)': given.payAmount,
            }}
          />
        </LoanHead>
      }
    >
      <Card title="其他费用">
        <Facts of={{ '厂家贴息上限(元)': given.discountUpperLimit }} />
        <Sums
          of={{
            '首付比例(%)': given.initPayPercent,
            '贷款首付(万)': given.initPayAmount,
            '贷款期限(月)': given.loanMonthsName,
            '保证金金额(元)': given.depositMoney,
            '服务费金额(元)': given.serviceChargeMoney,
            '保险金金额(元)': given.insurance,
            '购置税金额(元)': given.purchaseTax,
            '贴息金额(元)': given.discountMoney,
          }}
        />
      </Card>
      <PaymentsCard
        {...schedule}
        title="缓冲期"
        instalment={buffer > 0 ? money(loan.principal * loan.rate) : ''}
        payments={payments.slice(0, buffer)}
      />
      <PaymentsCard
        {...schedule}
        title="正常还款"
        instalment={money(instalmentOf(loan))}
        payments={payments.slice(buffer)}
        from={buffer}
      />
    </Page>
  ),
});
