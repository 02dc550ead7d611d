/** A truck loan for the customer to see: what is due at the start, then each month's payment. */
import { LoanHead, PaymentsCard } from '../../common/loan/schedule';
import { screen } from '../../common/screen';
import { Card, Page } from '../../common/ui/pieces';
import { Sums } from '../../common/ui/sums';
import { paramsOf } from '../../common/windows';
import { detailOf, money, type TruckLoan } from '../truck_loan';

declare module '../../common/windows' {
  interface Screens {
    'launch_dealer/views/repayment_detail': { params: TruckLoan };
  }
}

const loan = paramsOf('launch_dealer/views/repayment_detail') as TruckLoan;
const { outlay, deposit, charge, subsidy, flatRate, buffer, bufferPay, monthPay, payments } = detailOf(loan);
const schedule = { loanDate: loan.loanDate, money };

screen('launch_dealer/views/repayment_detail', {
  view: () => (
    <Page
      title="还款明细"
      top={
        <LoanHead>
          <Sums large of={{ '车辆总价(万)': loan.carPrice, '首期支出(元)': outlay }} />
          <Sums
            of={{
              '首付金额(万)': loan.initPayAmount,
              '首付比例(%)': loan.initPayPercent,
              '客户月利率(%)': loan.monthRates,
            }}
          />
        </LoanHead>
      }
    >
      <Card title="费用">
        <Sums
          of={{
            '保证金(元)': deposit,
            '手续费(元)': charge,
            '平息月利率(%)': flatRate,
            ...(subsidy && { '贴息金额(元)': subsidy }),
          }}
        />
      </Card>
      {buffer > 0 && (
        <PaymentsCard {...schedule} title="缓冲期" instalment={bufferPay} payments={payments.slice(0, buffer)} />
      )}
      <PaymentsCard
        {...schedule}
        title={buffer > 0 ? '正常还款' : '还款详情'}
        instalment={monthPay}
        payments={payments.slice(buffer)}
        from={buffer}
      />
    </Page>
  ),
});
