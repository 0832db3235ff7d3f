/*
 * Sorts trades into cells by weekday and hour of entry and sums up each cell. Grouping goes by
 * `cellKey`, so a reader of `cells` has to build its key the same way.
 */
import { entryMinute, entryWeekday } from '../time/entryTime';
import { shownWeekdays } from '../time/weekdays';
import type { WeekStart } from '../time/weeks';
import { netPnl } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { groupBy } from '../values/groupBy';
import { roundCents } from '../values/money';
import { sumOf } from './average';
import type { ValueFunction } from './valueFunction';

/**
 * The average comes from the rounded total, so the two agree as shown: -182.20 over 4 trades is
 * -45.55.
 */
export type GridCell = { trades: StoredTrade[]; total: number; average: number };

type HourWeekdayGrid = {
  /** In the order shown; 0 is Sunday. */
  weekdays: number[];
  /**
   * The full 24, traded or not.
   */
  hours: number[];
  /** By `cellKey`; only hours that have trades. */
  cells: Map<string, GridCell>;
};

export function cellKey(weekday: number, hour: number): string {
  return `${weekday}-${hour}`;
}

const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

export function hourWeekdayGrid(
  trades: readonly StoredTrade[],
  value: ValueFunction = netPnl,
  start: WeekStart = 'monday',
): HourWeekdayGrid {
  const traded = new Set(trades.map(entryWeekday));
  // Minute 1145 of the day, 19:05, falls in hour 19.
  const groups = groupBy(trades, (trade) => cellKey(entryWeekday(trade), Math.floor(entryMinute(trade) / 60)));
  const cells = new Map<string, GridCell>();
  for (const [key, group] of groups) {
    const total = roundCents(sumOf(group.map(value)));
    cells.set(key, { trades: group, total, average: roundCents(total / group.length) });
  }
  // `traded` tells `shownWeekdays` which weekdays have trades.
  return { weekdays: shownWeekdays(start, (weekday) => traded.has(weekday)), hours: HOURS, cells };
}
