import { expect, test } from 'vitest';
import { done, open, refused } from '../../../../test/driver';

const path = '/SalQuery/GetFinStatsDataForBloc';
const now = '2024-03-15';

const dealer = (BUSSINESSID: string, VBLOCID = '') => ({ ORGTYPE: 'B10', BUSSINESSID, VBLOCID });
const noDealer = { ORGTYPE: 'C10', BUSSINESSID: '3', VBLOCID: '78' };
const entry = 'bi/views/sum_statistics/commonTransition';
const enter = (vpersonstatus: string | undefined, vPostCode: string | undefined, bussinessinfo?: object[]) =>
  open(
    entry,
    {},
    {
      records: {
        System_UserInfo: { vpersonstatus, vpost: vPostCode ? [{ vPostCode }] : [] },
        ...(bussinessinfo && { UserInfo_ZOR: { userinfo: { companyid: '5' }, bussinessinfo } }),
      },
    },
  );

const notApproved = '当前用户未通过审核，请联系管理员进行审核！';
const otherPost = '当前用户岗位不符，请联系管理员！';
test.each([
  ['00', '59', notApproved],
  [undefined, '01', notApproved],
  ['01', '03', otherPost],
  ['01', undefined, otherPost],
])('approval %s, post %s: no statistics', async (vpersonstatus, vPostCode, message) => {
  const page = await enter(vpersonstatus, vPostCode, [dealer('1', '77')]);
  expect([page.box, page.phone.opened, page.phone.closed]).toEqual([message, [], []]);
  await page.tap('确定');
  expect(page.phone.closed).toHaveLength(1);
});

test.each([
  ['59', [dealer('1', '76'), dealer('2', '77'), noDealer], 'chairman', { VBLOCID: '77', vDealerID: '2' }],
  ['59', [dealer('1')], 'general_manager', { vDealerID: '1' }],
  ['59', [noDealer], 'general_manager', { vDealerID: '' }],
  ['59', undefined, 'general_manager', { vDealerID: '', companyid: '' }],
  ['01', [dealer('1', '77')], 'general_manager', { vDealerID: '1' }],
])('post %s, dealers %j: the statistics of the %s', async (vPostCode, bussinessinfo, screen, ids) => {
  const page = await enter('01', vPostCode, bussinessinfo);
  expect(page.phone.opened.map(({ id, params }) => [id, params])).toEqual([
    [`bi/views/sum_statistics/${screen}`, { parent_id: entry, companyid: '5', ...ids }],
  ]);
  expect(page.phone.closed).toHaveLength(1);
});

const figures = () =>
  [...document.querySelectorAll('.figure')].map((one) => {
    const arrow =
      one
        .querySelector('svg')
        ?.getAttribute('class')
        ?.match(/up|down/)?.[0] ?? '';
    return one.querySelector('b')!.textContent + arrow;
  });
test("a general manager's own figures", async () => {
  const row = { VDEALERTEXT: '济南泉城', N1: 90, N2: 60, N3: 30, N4: 67, N5: 0, N6: null, N7: '', N8: '0', N9: 8 };
  const page = await open(
    'bi/views/sum_statistics/general_manager',
    { [path]: done({ TopData: [{ ...row, NFLAG1: '1', NFLAG2: 0 }, { VDEALERTEXT: '别家' }] }) },
    { params: { vDealerID: '2', companyid: '5' }, now },
  );
  expect(figures()).toEqual(['60', '30', '67%down', '-', '-', '0%up', '-', '8', '-', '-']);
  expect(page.text).toContain('济南泉城本月任务 90');

  page.phone.replies[path] = done({ TopData: [] });
  await page.tap('当前年月');
  expect(() => page.find('2024-04', 'button')).toThrow();
  await page.tap('2024-02');
  expect(page.toasts).toEqual(['暂无数据！']);
  expect(figures().slice(0, 3)).toEqual(['-', '-', '0%up']);
  const asked = { dealerID: '2', blocID: '', companyid: '5' };
  expect(page.sent(path)).toEqual([
    { vYm: '202403', ...asked },
    { vYm: '202402', ...asked },
  ]);
});

test("a chairman's dealers, sorted below the totals of the group", async () => {
  const row = (VDEALERTEXT: string, N1: number | string) => ({
    VDEALERTEXT,
    N1,
    N2: 1,
    N4: 35,
    NFLAG1: N1 === '9' ? 1 : 0,
  });
  const totalRecords = [{ VBLOCTEXT: '集团', N1: 33, N4: 50, NFLAG1: 1 }];
  const page = await open(
    'bi/views/sum_statistics/chairman',
    { [path]: done({ TopData: [row('甲', '12'), row('乙', '9'), row('丙', 12)], totalRecords }) },
    { params: { vDealerID: '2', companyid: '5', VBLOCID: '77' }, now },
  );
  const rows = () =>
    [...document.querySelectorAll('tbody tr')].map((line) =>
      [...line.children]
        .slice(0, 2)
        .map((cell) => cell.textContent)
        .join(''),
    );
  const taps = async (...columns: string[]) => {
    const seen = [];
    for (const column of columns) {
      await page.tap(column);
      seen.push(rows().join(' '));
    }
    return seen;
  };
  // All three dealers have the same 已开票: sorted by it, they stay as they stood.
  expect(await taps('本月任务', '本月任务', '已开票', '本月任务', '本月任务', '本月任务')).toEqual([
    '集团 1乙 2甲 3丙',
    '集团 1甲 2丙 3乙',
    '集团 1甲 2丙 3乙',
    '集团 1乙 2甲 3丙',
    '集团 1甲 2丙 3乙',
    '集团 1甲 2乙 3丙',
  ]);
  const progress = [...document.querySelectorAll('tbody td:nth-child(6)')];
  expect(progress.map((cell) => `${cell.textContent} ${cell.className}`)).toEqual([
    '50% danger',
    '35% ok',
    '35% danger',
    '35% ok',
  ]);

  await page.tap('已开票');
  page.phone.replies[path] = done({ TopData: [], totalRecords });
  await page.tap('当前年月');
  await page.tap('2024-01');
  expect([rows(), document.querySelector('[aria-sort]')]).toEqual([['集团'], null]);
  expect(page.text).toContain('暂无信息');
  expect(page.sent(path).at(-1)).toEqual({ vYm: '202401', dealerID: '2', blocID: '77', companyid: '5' });
  page.phone.replies[path] = refused('没有权限');
  await page.tap('当前年月');
  await page.tap('2024-02');
  expect([page.box, page.text.includes('集团')]).toEqual(['没有权限', false]);
});
