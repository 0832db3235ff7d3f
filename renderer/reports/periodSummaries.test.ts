/*
 * Checks the period summaries against figures worked out by another path: the journal is filtered
 * to one period as the dashboard would do it, then measured with the general statistics. The
 * comparison runs over months and weeks, two week starts and two result units. A separate test
 * covers the link to the previous period and the best and worst day. Trading day and risk settings
 * are shared by the whole module, so they are set before use and the risk settings are put back
 * after each test.
 */
import { afterEach, beforeAll, describe, expect, it } from 'vitest';
import { type PeriodKind, periodSummaries } from '../../shared/edge/periodSummaries';
import { consistencyStats } from '../../shared/stats/consistencyStats';
import { performanceStats } from '../../shared/stats/performanceStats';
import { TEST_JOURNAL } from '../../shared/stats/testJournal';
import { testTrade } from '../../shared/stats/testTrade';
import { tradesByDay } from '../../shared/stats/tradesByDay';
import { DEFAULT_TRADING_DAY, setTradingDay } from '../../shared/time/tradingDay';
import type { WeekStart } from '../../shared/time/weeks';
import { DEFAULT_RISK_SETTINGS, setRiskSettings } from '../../shared/trades/risk';
import { emptyTagFilter, type TradeFilter } from '../../shared/trades/tradeFilter';
import { applyFilter } from '../journal/filter/applyFilter';
import { pageResultUnit } from '../journal/resultUnit';

// The trading day starts at 18:00, minute 1080, in New York. Without it, the trade of 31 January
// at 19:00 would stay in January instead of counting for 1 February.
beforeAll(() => setTradingDay({ ...DEFAULT_TRADING_DAY, startMinute: 18 * 60 }, 'America/New_York'));
afterEach(() => setRiskSettings(DEFAULT_RISK_SETTINGS));

/** The same trades in four months, and one of a month's last evening, which belongs to the next month. */
const JOURNAL = [
  ...['2025-03', '2025-02', '2025-01', '2024-12'].flatMap((month, place) =>
    TEST_JOURNAL.slice(place).map((trade) => ({
      ...trade,
      id: trade.id + place * 100,
      entryTime: trade.entryTime.replace('2025-03', month),
      exitTime: trade.exitTime.replace('2025-03', month),
    })),
  ),
  testTrade({ id: 999, entryTime: '2025-01-31T19:00:00', grossPnl: 77.7, commission: 4.35 }),
];

/**
 * The period has to come from the preset and the anchor, since both ends name just the anchor day.
 */
const filterOf = (kind: PeriodKind, anchor: string): TradeFilter => ({
  date: { preset: kind, anchor, from: anchor, to: anchor },
  accounts: [],
  symbols: [],
  side: 'all',
  type: 'all',
  tags: emptyTagFilter(),
});

describe.each<{ kind: PeriodKind; weekStart: WeekStart; unit: 'dollars' | 'r'; periods: number }>([
  { kind: 'month', weekStart: 'monday', unit: 'dollars', periods: 4 },
  { kind: 'month', weekStart: 'monday', unit: 'r', periods: 4 },
  { kind: 'week', weekStart: 'monday', unit: 'dollars', periods: 9 },
  { kind: 'week', weekStart: 'sunday', unit: 'r', periods: 8 },
])('each $kind from $weekStart in $unit', ({ kind, weekStart, unit, periods }) => {
  it('has the figures of the dashboard filtered to it', () => {
    // A tolerance above zero lets small results count as breakeven, which the win rate and the day
    // counts have to treat alike on both paths.
    setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 5 });
    const { counted, value } = pageResultUnit(unit, 'net');
    const summaries = periodSummaries(JOURNAL, kind, weekStart, { counted, value });
    // Without this count, an empty result would pass, as the loop below would check nothing.
    expect(summaries).toHaveLength(periods);
    for (const summary of summaries) {
      // A month's key lacks the day, so 2025-03 becomes 2025-03-01; a week's key is already a
      // date.
      const filter = filterOf(kind, kind === 'month' ? `${summary.key}-01` : summary.key);
      const all = applyFilter(JOURNAL, filter, undefined, weekStart);
      const shown = counted(all);
      // Amounts are measured on the trades that have a result in this unit.
      const { netPnl, profitFactor, expectancy, averageWinner, averageLoser, maxDrawdown } = performanceStats(
        shown,
        value,
      );
      // Number of trades, win rate and trading days come from all the period's trades instead,
      // even from those without a result in this unit.
      const { trades, winRate, tradingDays } = performanceStats(all);
      const { winningDays, losingDays } = consistencyStats(shown, value);
      expect(summary.trades).toHaveLength(trades);
      expect(summary.counted).toHaveLength(shown.length);
      expect(summary).toMatchObject({
        net: netPnl,
        ...{ winRate, tradingDays, profitFactor, expectancy, averageWinner, averageLoser, maxDrawdown },
        ...{ winningDays, losingDays },
      });
      const byDay = tradesByDay(all);
      // A day that the summary lists but the filtered journal lacks must hold no trades.
      for (const { day, trades } of summary.days) expect(trades).toHaveLength(byDay.get(day)?.length ?? 0);
    }
  });
});

it('holds a period against the one before it that has trades, breakeven results included', () => {
  setRiskSettings({ ...DEFAULT_RISK_SETTINGS, breakevenTolerance: 5 });
  // Summaries come newest first. February has no trades and is passed over, so March is held
  // against January, whose two trades come to (0 - 4) + (-100 - 4) = -108.
  const [march, january] = periodSummaries(
    [
      testTrade({ id: 3, entryTime: '2025-03-04T10:00:00', grossPnl: 50 }),
      testTrade({ id: 2, entryTime: '2025-01-07T10:00:00', grossPnl: 0, commission: 4 }),
      testTrade({ id: 1, entryTime: '2025-01-06T10:00:00', grossPnl: -100, commission: 4 }),
    ],
    'month',
    'monday',
    pageResultUnit('dollars', 'net'),
  );
  // March has a single day and it gained, so there is a best day but no worst one.
  expect(march).toMatchObject({ key: '2025-03', worstDay: null, previous: { key: '2025-01', net: -108 } });
  expect(march?.bestDay).toMatchObject({ day: '2025-03-04', result: 50 });
  expect(january).toMatchObject({ net: -104, losingDays: 2, bestDay: null, previous: null });
});
