import { expect, test } from 'vitest';
import { open } from '../../../test/driver';

test('the detail shows the costs and each payment', async () => {
  const loan = {
    carPrice: '30',
    initPayPercent: '30',
    initPayAmount: '9',
    monthRates: '0.49',
    loanMonths: '12',
    depositType: '1',
    depositValue: '5',
    serviceChargeType: '1',
    serviceChargeValue: '2',
    loanDate: '2024-01-31',
    delayMonths: '3',
    discountType: '1',
    discountValue: '0.7',
  };
  const detail = await open('launch_dealer/views/repayment_detail', {}, { params: loan });
  // A payment's cells follow each other without a blank: number and day, interest, principal, what is still owed.
  for (const part of [
    '首期支出(元)104700.00',
    '贴息金额(元)3423.29',
    '缓冲期月供：1029.00',
    '1 2024/01/311029.000.00210000.002 2024/02/29',
    '正常还款月供：23908.73',
    '4 2024/04/301029.0022879.73187120.27',
    '12 2024/12/31116.5823792.140.00',
  ])
    expect(detail.text).toContain(part);

  const plain = await open(
    'launch_dealer/views/repayment_detail',
    {},
    { params: { ...loan, delayMonths: '', discountValue: '' } },
  );
  expect(plain.text).toContain('还款详情月供：18062.37');
  expect(plain.text).not.toMatch(/贴息金额|缓冲期/);
});
