/*
 * Checks the figures and statuses of `goalProgress` for profit, win rate, checklist, daily rule,
 * diary streak and prop goals, and then which of them `needsWarning` picks. A case builds a goal
 * with `testGoal`, trades with `result` or `results`, and a day with `contextOn`, then compares a
 * few fields of the outcome. `today` matters as much as the trades: it selects the period, cuts
 * off later trades, sets the expected pace and decides whether a percentage or limit can already
 * be reached. Many cases sit right on a boundary, so a change of rounding or of a comparison shows
 * up here.
 */
import { describe, expect, it } from 'vitest';
import type { PropEvent } from '../prop/propEvents';
import { testTrade } from '../stats/testTrade';
import type { TagGroup } from '../trades/tags';
import type { StoredTrade } from '../trades/trade';
import { goalProgress, needsWarning } from './goalProgress';
import type { Goal } from './goals';
import { contextOn, testGoal } from './testGoal';

/**
 * Takes the day as month and day, "03-02", and puts it in 2026 at ten in the morning. `fields` is
 * spread last, so a case can override anything, such as `riskOverride` or `tags`.
 */
function result(day: string, grossPnl: number, fields: Partial<StoredTrade> = {}): StoredTrade {
  return testTrade({ entryTime: `2026-${day}T10:00:00`, grossPnl, ...fields });
}

/**
 * Wins come as +1 and losses as -1, all on 2 March, so only their numbers matter to a win rate:
 * `results(2, 1)` is two wins of three.
 */
function results(wins: number, losses: number): StoredTrade[] {
  return [...Array(wins).fill(1), ...Array(losses).fill(-1)].map((net: number) => result('03-02', net));
}

describe('profit', () => {
  // Without a gain on 1 April the pace is already 300 × 1 ÷ 30 = 10, and a sum of 0 is `behind`,
  // while any positive sum short of the pace is `atRisk`. That still holds on the last day, when
  // the pace equals the whole target: 299.99 against 300 stays `atRisk`.
  it.each([
    // April has 30 days: 300 × 23 ÷ 30 = 230.
    { name: 'exactly on pace', target: 300, today: '2026-04-23', trades: [result('04-23', 230)], status: 'onTrack' },
    { name: 'a cent behind', target: 300, today: '2026-04-23', trades: [result('04-23', 229.99)], status: 'atRisk' },
    { name: 'without a gain', target: 300, today: '2026-04-01', trades: [], status: 'behind' },
    { name: 'reached early', target: 300, today: '2026-04-02', trades: [result('04-01', 300)], status: 'reached' },
    { name: 'missed', target: 300, today: '2026-04-30', trades: [result('04-01', 299.99)], status: 'atRisk' },
    // Last month's and tomorrow's trades don't count.
    {
      name: 'outside the range',
      target: 300,
      today: '2026-04-02',
      trades: [result('03-31', 300), result('04-03', 300)],
      status: 'behind',
    },
  ])('$name: $status', ({ target, today, trades, status }) => {
    expect(goalProgress(testGoal({ target }), trades, contextOn(today)).status).toBe(status);
  });

  // The 290 gain over a risk of 100 is 2.9R. Against an unrounded pace of 2.9032 it would be late;
  // against the rounded 2.90 it is on track. The trade of 5000 has no risk to divide by, so it
  // shows up in `withoutRisk` and not in `of`.
  it('in R compares with the pace as it is shown, and leaves out trades without a risk', () => {
    // 10 × 9 ÷ 31 = 2.9032, shown as 2.90R.
    const trades = [result('03-09', 290, { riskOverride: 100 }), result('03-09', 5000)];
    const progress = goalProgress(testGoal({ target: 10, unit: 'r' }), trades, contextOn('2026-03-09'));
    expect(progress).toMatchObject({ current: 2.9, of: 1, withoutRisk: 1, status: 'onTrack' });
  });

  // The sum is rounded once, after adding. 199.6 over 100 is 1.996R, which rounds to the target of
  // 2. Two hundred trades of 0.005R add up to 1R; rounded one by one to 0.01R they would make 2R
  // and wrongly reach the goal.
  it.each([
    { name: 'as it is shown', grossPnl: 199.6, count: 1, current: 2, status: 'reached' },
    { name: 'not by what rounding adds to each trade', grossPnl: 0.5, count: 200, current: 1, status: 'atRisk' },
  ])('in R is reached $name', ({ grossPnl, count, current, status }) => {
    const trades = Array.from({ length: count }, () => result('03-09', grossPnl, { riskOverride: 100 }));
    const progress = goalProgress(testGoal({ target: 2, unit: 'r' }), trades, contextOn('2026-03-31'));
    expect(progress).toMatchObject({ current, status });
  });

  // A single month from 10 March runs through 9 April, the day before the same date of the next
  // month. On 9 March nothing is measured, so the 5000 earned that day leaves `current` null.
  it('has not begun before its start', () => {
    const goal = testGoal({ start: '2026-03-10', repeat: false });
    const progress = goalProgress(goal, [result('03-09', 5000)], contextOn('2026-03-09'));
    expect(progress).toMatchObject({ current: null, status: 'notStarted', from: '2026-03-10', to: '2026-04-09' });
  });
});

describe('percentages', () => {
  // A percentage can still fall, so the same 66.7 is `onTrack` on 30 March and `reached` on the
  // 31st. Two of three meets 66.7 only as rounded, one of three meets 33.33 only in full. 56 wins
  // of 125 are 44.8%, exactly four fifths of 56 and so still `atRisk`; for a target of 90 the line
  // lies at 72, above 66.7. A lone break-even trade leaves nothing to divide by.
  it.each([
    { target: 66.7, trades: results(2, 1), today: '2026-03-30', current: 66.7, status: 'onTrack' },
    { target: 66.7, trades: results(2, 1), today: '2026-03-31', current: 66.7, status: 'reached' },
    { target: 33.33, trades: results(1, 2), today: '2026-03-31', current: 33.3, status: 'reached' },
    { target: 56, trades: results(56, 69), today: '2026-03-30', current: 44.8, status: 'atRisk' }, // 0.8 × 56
    { target: 90, trades: results(2, 1), today: '2026-03-30', current: 66.7, status: 'behind' },
    { target: 50, trades: [result('03-02', 0)], today: '2026-03-30', current: null, status: 'noDays' },
  ])('a win rate of $current against $target is $status', ({ target, trades, today, current, status }) => {
    expect(goalProgress(testGoal({ type: 'winRate', target }), trades, contextOn(today))).toMatchObject({
      current,
      status,
    });
  });

  it('a checklist is complete with every item, or with one of a single choice', () => {
    // An item's name is just its id, and only `retired` varies, because completeness turns on
    // which ids a trade has ticked.
    const item = (id: number, retired = false) => ({
      id,
      groupId: 1,
      name: `${id}`,
      gaugeMax: null,
      lowerIsBetter: false,
      retired,
    });
    // The four lists differ in what they ask of a trade: every item that isn't retired, one of a
    // choice, nothing because the only item is retired, and nothing because a strategy list is no
    // checklist.
    const checklists: TagGroup[] = [
      { id: 1, kind: 'checklist', name: 'Rules', singleChoice: false, tags: [item(1), item(2), item(3, true)] },
      { id: 2, kind: 'pretrade', name: 'Mood', singleChoice: true, tags: [item(4), item(5, true)] },
      { id: 3, kind: 'checklist', name: 'Old', singleChoice: false, tags: [item(6, true)] },
      { id: 4, kind: 'strategy', name: 'Strategy', singleChoice: false, tags: [item(7)] },
    ];
    const ticked = (...ids: number[]) => result('03-02', 1, { tags: ids.map((tagId) => ({ tagId, score: null })) });
    // Returns only the percentage, for trades that all lie on the day the goal is measured.
    // `lists` can be replaced to see what happens without any.
    const share = (trades: StoredTrade[], lists = checklists) =>
      goalProgress(testGoal({ type: 'checklist', target: 50 }), trades, contextOn('2026-03-02', { checklists: lists }))
        .current;
    // Two of four are complete. The third trade lacks item 2 and the fourth has no choice from
    // Mood, while the retired choice 5 still completes the second trade.
    expect(share([ticked(1, 2, 4), ticked(1, 2, 5), ticked(1, 4), ticked(1, 2)])).toBe(50);
    // With no lists there is nothing left to tick, so even a bare trade counts as complete.
    expect(share([ticked()], [])).toBe(100);
  });
});

describe('daily rules', () => {
  // The cap itself is allowed: a day at -250 is kept, and one more cent breaks the goal at once,
  // without waiting for the end of the month. With no trades both numbers are 0 and the status is
  // `noDays`, not a rule that was kept.
  it.each([
    { name: 'a day at the cap', nets: [-250], status: 'onTrack', current: 1, of: 1, worst: undefined },
    { name: 'a cent past it', nets: [-250.01], status: 'broken', current: 0, of: 1, worst: -250.01 },
    { name: 'no day', nets: [], status: 'noDays', current: 0, of: 0, worst: undefined },
  ])('max loss: $name', ({ nets, worst, status, current, of }) => {
    const trades = nets.map((net) => result('03-02', net));
    const progress = goalProgress(testGoal({ type: 'maxLoss', target: 250 }), trades, contextOn('2026-03-03'));
    expect(progress).toMatchObject({ status, current, of });
    // A result without a broken day has no `worst` at all, so the optional access gives the
    // `undefined` that those cases expect.
    expect(progress.worst?.value).toBe(worst);
  });

  // -100.4 over a risk of 100 is -1.004R, which rounds to -1.00R and so doesn't pass the limit of
  // 1R. In the second half neither trade has a risk: no day is left to judge, and both are
  // reported in `withoutRisk`.
  it('judge a day in R as it is shown', () => {
    const trades = [result('03-02', -100.4, { riskOverride: 100 })];
    const goal = testGoal({ type: 'maxLoss', target: 1, unit: 'r' });
    expect(goalProgress(goal, trades, contextOn('2026-03-03')).status).toBe('onTrack');
    const unmeasured = [result('03-02', -100), result('03-02', 50)];
    expect(goalProgress(goal, unmeasured, contextOn('2026-03-03'))).toMatchObject({ status: 'noDays', withoutRisk: 2 });
  });

  it('name the latest of the worst days', () => {
    const day = (text: string, count: number) => Array.from({ length: count }, () => result(text, 1));
    // Only 5 March, with three trades, keeps the cap, hence one day of four. The 4th and the 3rd
    // tie at five trades; the trades are passed newest first, and the first of equal days is kept,
    // which is the later one.
    const trades = [...day('03-05', 3), ...day('03-04', 5), ...day('03-03', 5), ...day('03-02', 4)];
    const progress = goalProgress(testGoal({ type: 'trades', target: 3 }), trades, contextOn('2026-03-06'));
    expect(progress).toMatchObject({ current: 1, of: 4, status: 'broken', worst: { day: '2026-03-04', value: 5 } });
  });
});

// A day breaks the row when it was traded but has no entry. An untraded Wednesday the 11th is
// skipped like a holiday, and today may still lack its entry. A weekend entry adds to the row,
// though an empty weekend doesn't break it. In the last case the traded 13th has no entry, yet the
// three days before it had already reached the target.
it.each([
  { name: 'over a weekend', days: ['12', '13', '16'], today: '16', streak: 3 }, // Thursday, Friday, Monday
  { name: "before today's entry", days: ['12', '13'], today: '16', streak: 2 },
  { name: 'with a weekend entry', days: ['13', '14', '16'], today: '16', streak: 3 },
  { name: 'after a day without one', days: ['10', '12', '13'], today: '13', streak: 2 },
  { name: 'missed yesterday', days: ['10', '11'], today: '13', streak: 0 },
  { name: 'over a holiday', days: ['10', '12', '13'], today: '13', streak: 3, traded: ['10', '12', '13'] },
  { name: 'reached before a day without one', days: ['10', '11', '12'], today: '16', streak: 3 },
])('counts diary days in a row $name', ({ days, today, streak, traded = ['10', '11', '12', '13', '16'] }) => {
  const diaryDays = new Set(days.map((day) => `2026-03-${day}`));
  const goal = testGoal({ type: 'streak', target: 3 });
  // The default trading days run to the 16th even where today is the 13th; those later trades are
  // left out, since counting stops at today.
  const trades = traded.map((day) => result(`03-${day}`, 1));
  expect(goalProgress(goal, trades, contextOn(`2026-03-${today}`, { diaryDays }))).toMatchObject({
    current: streak,
    status: streak === 3 ? 'reached' : streak > 0 ? 'onTrack' : 'behind',
  });
});

// With neither trades nor entries the status is `noDays`, which `needsWarning` doesn't act on.
// `current` is 0 here and not null, so a streak still has a number to show.
it('warns nobody of a diary who neither traded nor wrote', () => {
  const { status, current } = goalProgress(testGoal({ type: 'streak', target: 3 }), [], contextOn('2026-03-12'));
  expect({ status, current }).toEqual({ status: 'noDays', current: 0 });
});

describe('prop goals', () => {
  // Events are written as kind, amount and, where it matters, account. They share one day and
  // default to account A.
  const events = (...amounts: [PropEvent['kind'], number, string?][]): PropEvent[] =>
    amounts.map(([kind, amount, account = 'A']) => ({ day: '2026-03-02', account, kind, amount }));

  // Caps include their limit: 500 of 500 in fees is fine, 500.01 breaks it. Return is payouts less
  // fees over fees, (1000 − 400) ÷ 400 = 150%, so without fees it can't be measured. In the last
  // case only A's payout counts, not B's and not the passed evaluation.
  it.each<{ goal: Partial<Goal>; events: PropEvent[]; today?: string; current: number | null; status: string }>([
    { goal: { type: 'propExpense', target: 500 }, events: events(['fee', 500]), current: 500, status: 'onTrack' },
    { goal: { type: 'propExpense', target: 500 }, events: events(['fee', 500.01]), current: 500.01, status: 'broken' },
    { goal: { type: 'propBlown', target: 1 }, events: [], today: '2026-03-31', current: 0, status: 'reached' },
    {
      goal: { type: 'propReturn', target: 100 },
      events: events(['fee', 400], ['payout', 1000]),
      current: 150,
      status: 'reached',
    },
    // 100 ÷ 300 is a third.
    {
      goal: { type: 'propReturn', target: 33.33 },
      events: events(['fee', 300], ['payout', 400]),
      current: 33.3,
      status: 'reached',
    },
    { goal: { type: 'propReturn', target: 100 }, events: events(['payout', 1000]), current: null, status: 'noDays' },
    { goal: { type: 'propNet', target: 100 }, events: events(['fee', 50]), current: -50, status: 'behind' },
    {
      goal: { type: 'propPayouts', target: 2, accounts: ['A'] },
      events: events(['payout', 1], ['payout', 1, 'B'], ['passed', 1]),
      current: 1,
      status: 'onTrack', // 2 × 15 ÷ 31 is less than one
    },
  ])('$goal.type of $goal.target at $current is $status', ({ goal, events, today, current, status }) => {
    const context = contextOn(today ?? '2026-03-15', { propEvents: events });
    expect(goalProgress(testGoal(goal), [], context)).toMatchObject({ current, status });
  });
});

// The 700 earned falls short of the default target of 1,000 in all three cases, so the status
// alone would call for a warning. The second goal has warnings switched off; the third ended on 31
// March, the day before it is looked at.
it.each([
  { name: 'behind', goal: {}, today: '2026-03-31', warned: true },
  { name: 'without a warning', goal: { warn: false }, today: '2026-03-31', warned: false },
  { name: 'over', goal: { start: '2026-03-01', repeat: false }, today: '2026-04-01', warned: false },
])('warns about a goal that is $name: $warned', ({ goal, today, warned }) => {
  expect(needsWarning(goalProgress(testGoal(goal), [result('03-02', 700)], contextOn(today)), today)).toBe(warned);
});
