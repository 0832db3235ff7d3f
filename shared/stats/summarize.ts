import { type ResultUnit, resultOf, tradesWithResult } from '../trades/resultUnit';
import { type RMode, rValue } from '../trades/risk';
import type { StoredTrade } from '../trades/trade';
import { roundCents } from '../values/money';
import { sumOf } from './average';
import { performanceStats } from './performanceStats';

/** A day, a week, a month or any other list of trades in a few figures. */
export type DaySummary = {
  trades: number;
  long: number;
  short: number;
  /** Null when no trade has a risk. */
  r: number | null;
  /** How many of the trades `r` comes from. */
  withRisk: number;
  /** Of the trades won or lost, whatever the unit. */
  winRate: number | null;
  /** Of winners and losers, in the unit; null in R when no trade has a risk. */
  result: number | null;
  resultDrawdown: number | null;
};

export function summarize(trades: readonly StoredTrade[], rMode: RMode, unit: ResultUnit = 'dollars'): DaySummary {
  const dollars = performanceStats(trades);
  const rs = trades.map((trade) => rValue(trade, rMode)).filter((r) => r !== null);
  const long = trades.filter(({ direction }) => direction === 'long').length;
  const figures = unit === 'dollars' ? dollars : rs.length === 0 ? null : figuresInR(trades, rMode);
  return {
    trades: trades.length,
    long,
    short: trades.length - long,
    r: rs.length === 0 ? null : roundCents(sumOf(rs)),
    withRisk: rs.length,
    winRate: dollars.winRate,
    result: figures?.netPnl ?? null,
    resultDrawdown: figures?.maxDrawdown ?? null,
  };
}

function figuresInR(trades: readonly StoredTrade[], rMode: RMode) {
  return performanceStats(tradesWithResult(trades, 'r', rMode), resultOf('r', rMode));
}
