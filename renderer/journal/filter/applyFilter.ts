import { addDays, entryDay } from '../../../shared/time/tradingDay';
import type { WeekStart } from '../../../shared/time/weeks';
import { marketOf } from '../../../shared/trades/symbolGrouping';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TimeWindow, TradeFilter, ValueRange } from '../../../shared/trades/tradeFilter';
import { valueOf as valueNamed } from '../../../shared/trades/tradeValues';
import { type DayBounds, dateBounds, isWithin } from './period';
import { isTagFilterActive, matchesTags, type TagKinds } from './tagFilter';

export const NO_KINDS: TagKinds = new Map();

/** The trades that pass the filter, in their order. */
export function applyFilter(
  trades: readonly StoredTrade[],
  filter: TradeFilter,
  kinds = NO_KINDS,
  weekStart: WeekStart = 'monday',
): StoredTrade[] {
  const tests = testsOf(filter, kinds, weekStart);
  return trades.filter((trade) => tests.every((passes) => passes(trade)));
}

type Test = (trade: StoredTrade) => boolean;

/** Only the parts that hold something back: a long list is asked nothing that every trade would pass. */
function testsOf(filter: TradeFilter, kinds: TagKinds, weekStart: WeekStart): Test[] {
  const { date, accounts, symbols, side, type, tags, values = [] } = filter;
  const { time } = date;
  const tests: Test[] = [];
  if (date.preset !== 'all') tests.push(periodTest(dateBounds(date, weekStart)));
  if (time) tests.push((trade) => inTimeWindow(trade.entryTime, time));
  if (accounts.length > 0) tests.push((trade) => accounts.includes(trade.account));
  if (symbols.length > 0) tests.push(symbolTest(symbols));
  if (side !== 'all') tests.push((trade) => trade.direction === side);
  if (type !== 'all') tests.push((trade) => trade.isSim === (type === 'sim'));
  for (const range of values) {
    tests.push((trade) => {
      const value = valueNamed(trade, range.name);
      return value !== undefined && inValueRange(value, range);
    });
  }
  if (isTagFilterActive(tags)) tests.push((trade) => matchesTags(trade.tags, tags, kinds));
  return tests;
}

/**
 * A trading day lies within a few days of the recorded date. That date alone tells the trades far from the period, and
 * spares ten years of them the way through the time zones.
 */
function periodTest(bounds: DayBounds): Test {
  const { from, to } = bounds;
  // No day text follows the year 9999, which stands for an open end.
  const near = { from: from && addDays(from, -7), to: to && to < '9999' ? addDays(to, 7) : undefined };
  return (trade) => isWithin(trade.entryTime, near) && isWithin(entryDay(trade), bounds);
}

/** A chosen market takes the micro contracts that are grouped under it, a micro chosen by name only itself. */
function symbolTest(symbols: readonly string[]): Test {
  const known = new Map<string, boolean>();
  return ({ symbol }) => {
    let passes = known.get(symbol);
    if (passes === undefined) {
      passes = symbols.includes(symbol) || symbols.includes(marketOf(symbol));
      known.set(symbol, passes);
    }
    return passes;
  };
}

/** On the clock that the platform recorded, to the minute. */
function inTimeWindow(entryTime: string, { from, to }: TimeWindow): boolean {
  const time = entryTime.slice(11, 16);
  return from <= to ? time >= from && time <= to : time >= from || time <= to;
}

function inValueRange(value: number, { min, max }: ValueRange): boolean {
  const [lower, upper] = min !== undefined && max !== undefined && min > max ? [max, min] : [min, max];
  return (lower === undefined || value >= lower) && (upper === undefined || value <= upper);
}
