import { type TradesByDay, tradesByDay } from '../stats/tradesByDay';
import { entryDay } from '../time/tradingDay';
import { netPnl, type RMode, rValue } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundSum } from '../values/money';
import type { Goal } from './goals';

const byDay = new WeakMap<readonly StoredTrade[], TradesByDay>();

/** Thirty goals ask for days of the same list: it is gone through once. */
function daysOf(trades: readonly StoredTrade[]): TradesByDay {
  let days = byDay.get(trades);
  if (!days) {
    days = tradesByDay(trades);
    byDay.set(trades, days);
  }
  return days;
}

/** The trades of the goal's accounts from one day to another, both included; days in the order they are first met. */
export function goalTrades(
  { accounts }: Pick<Goal, 'accounts'>,
  trades: readonly StoredTrade[],
  from: string,
  to: string,
): StoredTrade[] {
  const found: StoredTrade[] = [];
  for (const [day, own] of daysOf(trades)) {
    if (day < from || day > to) continue;
    for (const trade of own) if (accounts.length === 0 || accounts.includes(trade.account)) found.push(trade);
  }
  return found;
}

/** A trade's result in the goal's unit; null for R without a risk. */
export function goalValue({ unit }: Pick<Goal, 'unit'>, rMode: RMode = 'net'): (trade: StoredTrade) => number | null {
  return unit === 'r' ? (trade) => rValue(trade, rMode) : netPnl;
}

/** The sum of each day, in the order in which the days are met; trades without a value count for nothing. */
export function sumsByDay(
  trades: readonly StoredTrade[],
  value: (trade: StoredTrade) => number | null,
): Map<string, number> {
  const sums = new Map<string, number>();
  for (const trade of trades) {
    const result = value(trade);
    if (result === null) continue;
    const day = entryDay(trade);
    sums.set(day, roundSum((sums.get(day) ?? 0) + result));
  }
  return sums;
}
