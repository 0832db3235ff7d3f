import type { ValueFunction } from '../../stats/valueFunction';
import { entryDay } from '../../time/tradingDay';
import { byEntry } from '../../trades/entryOrder';
import { initialRisk } from '../../trades/risk';
import type { StoredTrade } from '../../trades/trade';
import { roundCents } from '../../values/money';
import { exitsOf } from './exits';
import { type LeftReason, type RunFigures, type RunInput, runLog, runRules, type SimParams } from './runRules';

/** A trade that the run took. */
export type SimPoint = { trade: StoredTrade; day: string; result: number; balance: number };
type SimLeftTrade = { trade: StoredTrade; day: string; why: LeftReason };

/** A trade's result in R, or null without a risk. */
export type RFunction = (trade: StoredTrade) => number | null;

export type SimRun = Pick<RunFigures, 'net' | 'maxDrawdown' | 'drawdownSpan'> & {
  taken: SimPoint[];
  left: SimLeftTrade[];
  skipped: { byRules: number; noRisk: number };
  /** Of the start balance. */
  returnShare: number | null;
  /** Of the high from which it was measured. */
  maxDrawdownShare: number | null;
  winRate: number | null;
  profitFactor: number | null;
  /** Of the trades taken, in their order. */
  results: number[];
};

/** Trades in the order of entry, and their results as numbers. */
export type OrderedTrades = { ordered: readonly StoredTrade[]; input: RunInput };

/** What the trades would have made under the rules. */
export function simulate(
  trades: readonly StoredTrade[],
  params: SimParams,
  resultOf: ValueFunction,
  rOf: RFunction,
): SimRun {
  return simulateOrdered(inEntryOrder(trades, resultOf, rOf), params);
}

/** The same for trades that several runs share. */
export function simulateOrdered({ ordered, input }: OrderedTrades, params: SimParams): SimRun {
  const log = runLog(ordered.length);
  const { net, maxDrawdown, fallFrom, drawdownSpan } = runRules(input, params, log);

  const taken: SimPoint[] = [];
  const left: SimLeftTrade[] = [];
  for (const [place, trade] of ordered.entries()) {
    const why = log.left[place];
    const day = entryDay(trade);
    if (why) left.push({ trade, day, why });
    else taken.push({ trade, day, result: log.results[place] ?? 0, balance: log.balances[place] ?? 0 });
  }
  const results = taken.map(({ result }) => result);
  const noRisk = left.filter(({ why }) => why === 'noRisk').length;
  return {
    taken,
    left,
    skipped: { byRules: left.length - noRisk, noRisk },
    net,
    returnShare: params.startBalance > 0 ? net / params.startBalance : null,
    maxDrawdown,
    maxDrawdownShare: fallFrom > 0 ? maxDrawdown / fallFrom : null,
    drawdownSpan,
    ...winsAndLosses(results),
    results,
  };
}

export function inEntryOrder(trades: readonly StoredTrade[], resultOf: ValueFunction, rOf: RFunction): OrderedTrades {
  const ordered = trades.toSorted(byEntry);
  const numbers = new Map<string, number>();
  const days = new Int32Array(ordered.length);
  const input = {
    days,
    results: new Float64Array(ordered.length),
    returns: new Float64Array(ordered.length),
    rs: new Float64Array(ordered.length),
  };
  for (const [place, trade] of ordered.entries()) {
    const day = entryDay(trade);
    const number = numbers.get(day) ?? numbers.size;
    numbers.set(day, number);
    days[place] = number;
    const result = roundCents(resultOf(trade));
    input.results[place] = result;
    input.returns[place] = returnOnRisk(trade, result);
    input.rs[place] = rOf(trade) ?? 0;
  }
  return { ordered, input: { ...input, ...exitsOf(ordered, days) } };
}

/** What a trade with that result brought for each dollar at risk; NaN without a risk. */
export function returnOnRisk(trade: StoredTrade, result: number): number {
  const risk = initialRisk(trade) ?? 0;
  return risk > 0 ? result / risk : Number.NaN;
}

function winsAndLosses(results: readonly number[]): Pick<SimRun, 'winRate' | 'profitFactor'> {
  let wins = 0;
  let losses = 0;
  let won = 0;
  let lost = 0;
  for (const result of results) {
    if (result > 0) {
      wins += 1;
      won += result;
    } else if (result < 0) {
      losses += 1;
      lost -= result;
    }
  }
  return {
    winRate: wins + losses === 0 ? null : wins / (wins + losses),
    profitFactor: losses === 0 ? null : roundCents(won / lost),
  };
}
