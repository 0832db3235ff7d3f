import { entryDay } from '../time/tradingDay';
import { netPnl, type RMode, rValue } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import type { Goal } from './goals';

/** The trades of the goal's accounts from one day to another, both included. */
export function goalTrades(
  { accounts }: Pick<Goal, 'accounts'>,
  trades: readonly StoredTrade[],
  from: string,
  to: string,
): StoredTrade[] {
  return trades.filter((trade) => {
    if (accounts.length > 0 && !accounts.includes(trade.account)) return false;
    const day = entryDay(trade);
    return day >= from && day <= to;
  });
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
    sums.set(day, roundCents((sums.get(day) ?? 0) + result));
  }
  return sums;
}
