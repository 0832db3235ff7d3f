/*
 * Checks when a report is reused and when an account is replayed. Reuse shows in toBe, which
 * demands the very same object, while changed figures or texts show a new replay. The date format
 * and the trading day are settings shared by the whole module, so they are put back after each
 * test.
 */
import { afterEach, expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { setDateTimeFormat } from '../time/dateFormat';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../time/tradingDay';
import { liveReports, propAccountReports } from './propAccountReports';
import { testDays, testRules } from './testAccount';

const TODAY = '2026-03-02';

afterEach(() => {
  setDateTimeFormat('default', '24h');
  setTradingDay(DEFAULT_TRADING_DAY, 'UTC');
});

it('judges again only the account in which something changed', () => {
  const accounts = ['A', 'B'].map((name) => ({ name, displayName: name, prop: testRules() }));
  const [first, second] = [testTrade({ account: 'A', grossPnl: 10 }), testTrade({ account: 'B', grossPnl: 20 })];
  const before = propAccountReports(accounts, [], [first, second], TODAY);
  // One cent beyond the drawdown of 2,000. As a new object it also misses the cache, which is
  // keyed by the account's first trade.
  const changed = { ...second, grossPnl: -2000.01 };
  // Equal rules in new objects, as after a reload; they are compared by content, so A's report
  // survives.
  const loadedAgain = structuredClone(accounts);
  const after = propAccountReports(loadedAgain, [], [first, changed], TODAY);
  expect(after[0]).toBe(before[0]);
  expect(after[1]?.status.breachDay).not.toBeNull();

  const [a, b] = accounts;
  if (!a || !b) throw new Error('No accounts');
  const tighter = [{ ...a, prop: testRules({ drawdown: 5 }) }, b];
  const edited = propAccountReports(tighter, [], [first, changed], TODAY);
  expect(edited[0]?.status.room).toBe(5); // the threshold has followed the balance to 50,005
});

it('judges a kept report again when the day, the way to write dates or the trading day changes', () => {
  // Entered at 10:00 on 2 March 2026.
  const rules = testRules({ dailyLossLimit: 500 });
  // The same record serves every call below, since a kept report is matched by identity.
  const kept = { name: 'A', displayName: 'A', rules, trades: testDays([-2100]), removedAt: '2026-04-01T10:00:00.000Z' };
  const status = (today: string) => propAccountReports([], [kept], [], today)[0]?.status;
  expect(status(TODAY)).toBe(status(TODAY));
  expect(status(TODAY)).toMatchObject({ daily: { lost: 2100 }, checks: [{ detail: 'Went below on 2 Mar 2026' }] });
  expect(status('2026-03-03')?.daily?.lost).toBe(0);
  setDateTimeFormat('iso', '24h');
  expect(status(TODAY)?.checks[0]?.detail).toBe('Went below on 2026-03-02');
  // Minute 660 is 11:00, so the entry at 10:00 belongs to the day before. That is a Sunday, which
  // stays one because sundayAsMonday is off.
  setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 660, sundayAsMonday: false }, 'UTC');
  expect(status(TODAY)?.firstDay).toBe('2026-03-01');
});

it('shows the daily room of today after a page asked for no day', () => {
  const accounts = [{ name: 'A', displayName: 'A', prop: testRules({ dailyLossLimit: 500 }) }];
  const trades = [testTrade({ account: 'A', grossPnl: -100, entryTime: `${TODAY}T10:00:00` })];
  // This call has to come first: without a day any cached report will do, so after the call below
  // it would show 100 instead of 0.
  expect(liveReports(accounts, trades)[0]?.status.daily?.lost).toBe(0);
  expect(liveReports(accounts, trades, TODAY)[0]?.status.daily?.lost).toBe(100);
});
