/*
 * Pins down the rules for technical and parts requests: what each viewer may do in each state,
 * which answer counts as his own, how parts routes are worded, and which lists and tabs he gets.
 * The cases are mostly tables run against a few shared viewers, which differ in menu codes,
 * organisation and kind of expert. Expected lists are compared in order, so rearranging the rules
 * can fail a test even when the permissions stay the same.
 */
import { expect, test } from 'vitest';
import { firstView, type ListView, tabsOf, tabView } from './list_views';
import { partOf, partsActions, routeOf, routeText } from './parts';
import type { Expert } from './services';
import { type Action, actionsOf, ownFirst, ownSolution, type Viewer } from './technical';

/**
 * Every viewer has this id, so an expert entry that carries it is the viewer's own, and an entry
 * with "1" is somebody else's.
 */
const me = '7501';
const viewer = (vSysMode: string, vOprtType: string, org: string, more: Partial<Viewer> = {}): Viewer => ({
  vSysMode,
  vOprtType,
  org,
  id: me,
  expert: '01',
  supports: false,
  ...more,
});
const applicant = viewer('ZUV', '34', '03');
const head = viewer('ZUV', '33', '03');
/**
 * Menu codes and organisation are the applicant's; `supports` alone turns off the applicant's
 * rules and turns on the station expert's.
 */
const stationExpert = viewer('ZUV', '34', '03', { supports: true, expert: '03' });
const region = viewer('ZOR', '31', '02', { expert: '02' });
const headquarters = viewer('ZOR', '32', '01');
/**
 * "05" fails `fullExpert`, which leaves `feedbackPlan` as the only answer. Headquarters is tried
 * with "04" instead: that passes `fullExpert` in state 25, but not `headExpert`, which wants "01"
 * for `returnApply` in state 35.
 */
const honorary = { expert: '05' };

/**
 * An empty `vSolve` stands for an answer still to be given; `ownSolution` then goes on to ask
 * whether one is owed.
 */
const entry = (nExpertId: string, vExpertType: string, vSolve = ''): Expert => ({ nExpertId, vExpertType, vSolve });
/**
 * Holds both an "02" entry and the viewer's own, as `regionTookPart` demands; without them the
 * region could not take back its feedback in states 30 and 35.
 */
const mine = [entry('1', '02'), entry(me, '02', '1')];

const both: Action[] = ['confirmUnSolve', 'confirmSolve'];
const answers: Action[] = ['returnApply', 'feedbackUnsolve', 'feedbackPlan'];
/**
 * A state left out here means that nothing is allowed in it. Keys such as 10 may go unquoted
 * because they become the string "10", but "00" and "05" need their quotes.
 */
const table: [who: string, viewer: Viewer, open: Record<string, Action[]>][] = [
  [
    'the applicant',
    applicant,
    {
      '00': ['cancelApply', 'editDesc'],
      '05': ['cancelApply', 'dissentFeedback'],
      10: ['cancelApply'],
      20: both,
      25: ['confirmSolve'],
      30: both,
      35: ['confirmSolve'],
      40: both,
    },
  ],
  ['the station’s head', head, { '00': ['returnApply', 'confirmApproval'] }],
  ['a station’s expert', stationExpert, { 10: answers, 20: ['cancelFeedback'], 25: ['cancelFeedback'] }],
  ['a region', region, { 25: answers, 30: ['cancelFeedback'], 35: ['cancelFeedback'] }],
  [
    'a region’s honorary expert',
    { ...region, ...honorary },
    { 25: ['feedbackPlan'], 30: ['cancelFeedback'], 35: ['cancelFeedback'] },
  ],
  [
    'an honorary expert in a station',
    { ...stationExpert, ...honorary },
    { 10: ['feedbackPlan'], 20: ['cancelFeedback'], 25: ['cancelFeedback'] },
  ],
  [
    'headquarters',
    headquarters,
    { 25: ['feedbackUnsolve'], 35: ['returnApply', 'feedbackPlan'], 40: ['cancelFeedback'] },
  ],
  [
    'headquarters’ honorary expert',
    { ...headquarters, expert: '04' },
    { 25: ['feedbackUnsolve'], 35: ['feedbackPlan'], 40: ['cancelFeedback'] },
  ],
];
test.each(table)('what %s can do, state by state', (_who, who, open) => {
  // The state is put into both sides of the comparison so that a failure shows which state it was.
  for (const state of ['00', '05', '10', '20', '25', '30', '35', '40', '50', '90'])
    expect([state, actionsOf(who, state, mine)]).toEqual([state, open[state] ?? []]);
});
test('a region takes back only what it has given itself', () => {
  // One half of `regionTookPart` is missing in each case: first the viewer has no entry of his
  // own, then he has one but no entry is of type "02".
  expect(actionsOf(region, '30', [entry('1', '02', '1')])).toEqual([]);
  expect(actionsOf(region, '30', [entry(me, '01', '1')])).toEqual([]);
});

// With no experts the result is undefined before any role is looked at. For a region in state 25
// the type of the other entry decides: "03" leaves the answer owed, so "empty", while "02" means
// that a colleague was asked, so undefined.
test.each([
  ['nobody was asked', region, '25', [], undefined],
  ['the region has not answered', region, '25', [entry('1', '03', '0')], 'empty'],
  ['a colleague answers for the region', region, '25', [entry('1', '02')], undefined],
  ['it is solved', region, '50', mine, 'solved'],
  ['it is not solved', stationExpert, '20', [entry(me, '03', '0')], 'unsolved'],
  ['the station is asked', stationExpert, '10', [entry('1', '03', '1')], 'empty'],
  ['another’s solution is not headquarters’ own', headquarters, '35', [entry('1', '02', '1')], 'empty'],
  ['the applicant has none to give', applicant, '20', [entry('1', '03', '1')], undefined],
] as [string, Viewer, string, Expert[], string | undefined][])(
  'own solution: %s',
  (_case, who, state, experts, own) => {
    expect(ownSolution(who, state, experts)).toBe(own);
  },
);
test('one’s own entry comes first, the others keep their order', () => {
  // The viewer's own entry starts in third place, so it has to be moved, and "1", "2", "3" must
  // close up behind it.
  const all = ['1', '2', me, '3'].map((id) => entry(id, '02'));
  expect(ownFirst(region, all).map(({ nExpertId }) => nExpertId)).toEqual([me, '1', '2', '3']);
});

const part = { n_spa: 'S1', n_spaname: '油泵', nQty: '1', nCrossAreaQty: '0', decided: false };
// An empty actual route in state 00 still shows the ideal one, and in state 20 the actual "99"
// wins over the ideal "03". In state 50 the ideal route alone no longer counts.
test.each([
  ['00', { vRouteIdeal: '03', vRouteReality: '' }, '自提取件'],
  ['00', {}, '未决策'],
  ['20', { vRouteIdeal: '03', vRouteReality: '99' }, '退回此件'],
  ['50', { vRouteIdeal: '03' }, '未决策'],
])('in state %s a part with %o is shown as %s', (state, routes, text) => {
  expect(routeText(routeOf(partOf({ ...part, ...routes }, state)))).toBe(text);
});
test('what can be done about a parts request', () => {
  // "10" stands for all other states.
  const states = ['00', '05', '20', '50', '90', '10'];
  // Gives one list of actions per state, in the order of `states`, with a single decided part.
  const actions = (menu: Viewer) => states.map((state) => partsActions(menu, state, [{ ...part, decided: true }]));
  expect(actions(applicant)).toEqual([['cancel'], ['object'], ['object', 'confirm'], [], [], ['cancel']]);
  expect(actions(region)).toEqual([['return', 'confirm'], [], [], [], [], []]);
  expect(actions(head)).toEqual([[], [], [], [], [], []]);
  // One undecided part among decided ones is enough to take away `confirm`, while `return` stays.
  expect(partsActions(region, '00', [{ ...part, decided: true }, part])).toEqual(['return']);
});

test('how each menu item and tab looks', () => {
  // Puts a view into one line to compare; the choices are joined by spaces so that they stay apart
  // from the fields around them.
  const short = ({ queryType, dataType, choices, dates, names }: ListView) =>
    [queryType, dataType, choices.join(' '), dates, names].join('|');
  expect([applicant, head, region, headquarters].map((menu) => short(firstView(menu)))).toEqual([
    '01|01|01 02|month|true',
    '02|01|01 02|month|false',
    '03|03|03 04 02|month|false',
    '03|03|03 04 02|year|true',
  ]);
  expect([tabView('04'), tabView('01')].map(short)).toEqual(['04|03|03 04 02|year|true', '01|01|01 02|month|false']);
});
test('only a dealer’s experts have tabs', () => {
  expect([tabsOf(applicant, '0'), tabsOf(region, '02')]).toEqual([[], []]);
  expect(tabsOf(head, '03').map(({ name }) => name)).toEqual(['站内支持', '我来支持']);
});
