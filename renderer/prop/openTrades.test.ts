/*
 * Checks which trades and which position are handed to the trades window when a day or a trade is
 * opened. A live and a deleted account share trade id 7, so a lookup by id would confuse them. The
 * window itself is a mock, and the tests look at the arguments it was called with.
 */
import { expect, it, vi } from 'vitest';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { propStatus } from '../../shared/prop/propStatus';
import { type TestResult, testDays, testRules } from '../../shared/prop/testAccount';
import { openPropDay, openPropTrade } from './openTrades';

function report(name: string, isKept: boolean, ...days: TestResult[][]): PropAccountReport {
  const rules = testRules();
  const trades = testDays(...days);
  const kept = isKept ? { name, displayName: name, rules, trades, removedAt: '2026-04-01T00:00:00Z' } : null;
  return { name, displayName: name, rules, trades, kept, status: propStatus(rules, trades) };
}

// The id of a trade that was removed for good is given again.
const deleted = report('Old', true, [{ net: 5, id: 7 }]);
const live = report('New', false, [10], [{ net: 20, id: 7 }]);
const reports = [live, deleted];

it('opens a live trade, and nothing for one of a deleted account that had the same id', () => {
  const show = vi.fn();
  const [first, second] = live.trades;
  const [gone] = deleted.trades;
  if (!first || !second || !gone) throw new Error('No trades');

  openPropTrade(show, reports, second);
  expect(show.mock.lastCall?.slice(0, 2)).toEqual(['Trade', 'trade']);
  expect(show.mock.lastCall?.[2]).toMatchObject([{ ids: [first.id] }, { ids: [7], tradeId: 7 }]);
  expect(show.mock.lastCall?.[3]).toBe(1);

  // `gone` has the id of `second` but is a different record, so it is not found and the position
  // is -1.
  openPropTrade(show, reports, gone);
  expect(show.mock.lastCall?.[3]).toBe(-1);
});

it('steps through the days with the live trades of each', () => {
  const show = vi.fn();
  openPropDay(show, reports, '2026-03-03', ['2026-03-01', '2026-03-02', '2026-03-03']);
  // 1 March has no trades but keeps its place as an empty group; otherwise position 2 would no
  // longer be that of 3 March.
  const groups = [
    { title: 'Sunday, 1 March 2026', ids: [] },
    { title: 'Monday, 2 March 2026', ids: [1] },
    { title: 'Tuesday, 3 March 2026', ids: [7] },
  ];
  expect(show).toHaveBeenCalledWith('Day', 'day', groups, 2);
});
