/*
 * Compares whole sentences about a plan with what the trader should read, so a change of a single
 * word fails here. The cases that judge a plan send pairs of net and max drawdown through the real
 * planGains before verdict, which also tests that the two agree on what is better. The cases on
 * groups cover a trader's own choice, the cautions that go with it and how several kinds of groups
 * combine.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../../stats/testTrade';
import { planGains } from '../simulation/planGains';
import { focusNote, verdict, whyOf } from './planTexts';
import { testGroup } from './testGroup';

const LESS = 'less profit (it risks less or takes fewer trades)';

it.each([
  {
    planned: [200, 40],
    expected: 'Better on all three: more profit, a smaller drawdown and more made for each $1 of drawdown.',
  },
  {
    planned: [90, 10],
    expected: `Better on 2 of 3: a smaller drawdown and more made for each $1 of drawdown, but ${LESS}.`,
  },
  {
    planned: [110, 100],
    expected: 'Better on 1 of 3: more profit, but a bigger drawdown and less made for each $1 of drawdown.',
  },
  {
    traded: [-100, 100],
    planned: [-40, 50],
    expected: 'Better on all three: a smaller loss, a smaller drawdown and less lost for each $1 of drawdown.',
  },
  {
    traded: [-100, 400],
    planned: [-150, 200],
    expected: 'Better on 1 of 3: a smaller drawdown, but a bigger loss and more lost for each $1 of drawdown.',
  },
  {
    traded: [100, 400],
    planned: [-10, 200],
    expected: 'Better on 1 of 3: a smaller drawdown, but a loss and more lost for each $1 of drawdown.',
  },
  // Neither run fell: both make endlessly much for each dollar of drawdown.
  { traded: [100, 0], planned: [120, 0], expected: 'Better on 1 of 3: more profit.' },
])('judges $planned', ({ traded = [100, 50], planned, expected }) => {
  // Without a traded pair a case starts from a net of 100 and a drawdown of 50. So [90, 10] makes
  // 9 for each dollar of drawdown against 2, and is better on two while its net is lower.
  const [asTraded, plan] = [traded, planned].map(([net = 0, maxDrawdown = 0]) => ({ net, maxDrawdown }));
  if (!asTraded || !plan) throw new Error('Two runs');
  // verdict ends this way whenever fewer than three are better; passing false for hasOwnGroups
  // picks the words "that was tried".
  const end = expected.startsWith('Better on all') ? '' : ' No plan that was tried was better on all three.';
  expect(verdict(asTraded, plan, planGains(asTraded, plan), false)).toBe(expected + end);
});

it.each([
  { group: {}, expected: 'Set by you: no trades in this view.' },
  { group: { trades: [testTrade()] }, expected: 'Set by you.' },
  {
    group: { trades: [testTrade()], thin: 'oneYear' as const },
    expected: 'Set by you: mostly one year, not yet a seasonal pattern.',
  },
  {
    group: { trades: [testTrade()], thin: 'fewTrades' as const },
    expected: 'Set by you: fewer than 15 trades, so expect little from it.',
  },
  { group: { key: 'Friday' }, expected: 'Why: one of the weakest groups; skipping it made the plan better.' },
])('explains a group with "$expected"', ({ group, expected }) => {
  // The one choice is for Monday, so the group with the key Friday matches none and gets the
  // plan's own reason. The 15 passed below is the number that the caution repeats.
  const choices = [{ dimension: 'weekday', key: 'Monday', choice: 'avoid' as const }];
  expect(whyOf(testGroup(group), 'avoid', choices, 15)).toBe(expected);
});

it('says how groups of several kinds go together', () => {
  const dimensions = ['Weekday', 'Session', 'Side'].map((title) => ({ id: title, title, keysOf: () => [] }));
  // The index serves as key, so two groups of the same dimension still differ.
  const note = (...ids: string[]) =>
    focusNote(
      ids.map((dimension, key) => ({ dimension, key: `${key}` })),
      dimensions,
    );
  // Two weekdays are one kind: a trade may be in either, which leaves nothing to explain.
  expect(note('Weekday', 'Weekday')).toBeNull();
  expect(note('Weekday', 'Session', 'Weekday')).toBe(
    'A trade must be in one of these of each kind: weekday and session.',
  );
  expect(note('combo:Weekday+Side', 'combo:Session+Side')).toBeNull();
  // Side and the combination with Side come out as one kind with "or" in it, and Session as a
  // second. That "or" is why the kinds are joined by ", and " here.
  expect(note('combo:Weekday+Side', 'Session', 'Side')).toBe(
    'A trade must be in one of these of each kind: weekday · side or side, and session.',
  );
});
