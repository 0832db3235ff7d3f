import { netPnl, outcome } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents, shownSign } from '../values/money';
import { sumOf } from './average';
import { byExitTime } from './byExitTime';
import { type DayResult, dailyResults } from './dailyResults';
import { longestRun } from './longestRun';
import type { ValueFunction } from './valueFunction';

type StreakStats = {
  winning: StoredTrade[];
  losing: StoredTrade[];
  /** The run that the last trade belongs to; null when it was breakeven. */
  current: { kind: 'win' | 'loss'; trades: StoredTrade[] } | null;
  /** Days without trades don't end a run of losing days. */
  losingDays: { days: string[]; result: number };
};

/** Takes the results of the trades' days, where they are known. */
export function streaks(
  trades: readonly StoredTrade[],
  value: ValueFunction = netPnl,
  days: readonly DayResult[] = dailyResults(trades, value),
): StreakStats {
  const ordered = byExitTime(trades);
  const outcomes = ordered.map(outcome);
  const longest = (kind: 'win' | 'loss') => {
    const { from, to } = longestRun(outcomes, (other) => other === kind);
    return ordered.slice(from, to);
  };
  const last = outcomes.at(-1);
  const before = outcomes.findLastIndex((kind) => kind !== last);

  const losing = longestRun(days, (day) => shownSign(day.result) < 0);
  const losingDays = days.slice(losing.from, losing.to);
  return {
    winning: longest('win'),
    losing: longest('loss'),
    current: last === 'win' || last === 'loss' ? { kind: last, trades: ordered.slice(before + 1) } : null,
    losingDays: {
      days: losingDays.map(({ day }) => day),
      result: roundCents(sumOf(losingDays.map(({ result }) => result))),
    },
  };
}
