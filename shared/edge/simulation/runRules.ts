import { roundCents } from '../../values/money';

/** How much each trade stakes: as it did, an amount, or a share of the balance before it. */
export type Sizing = { mode: 'actual' } | { mode: 'fixed'; risk: number } | { mode: 'percent'; share: number };

/** The rules of a run; null and a missing limit are none. */
export type SimParams = {
  startBalance: number;
  sizing: Sizing;
  maxTradesPerDay: number | null;
  /** In money. */
  dailyLossLimit: number | null;
  dailyProfitTarget: number | null;
  dailyLossLimitR?: number | null;
  dailyProfitTargetR?: number | null;
};

/** Trades as plain numbers in the order of entry, so that thousands of runs can go over them. */
export type RunInput = {
  /** Equal for trades of one trading day. */
  days: Int32Array;
  /** In money, as traded, in whole cents. */
  results: Float64Array;
  /** What each dollar at risk brought after commissions; NaN for a trade without a risk. */
  returns: Float64Array;
  /** In R, for the day's limits; 0 for a trade without a risk. */
  rs: Float64Array;
};

/** The trades that are marked with 1. */
export function onlyKept({ days, results, returns, rs }: RunInput, isKept: Uint8Array): RunInput {
  const kept = { days: days.slice(), results: results.slice(), returns: returns.slice(), rs: rs.slice() };
  let count = 0;
  for (let place = 0; place < days.length; place += 1) {
    if (isKept[place] !== 1) continue;
    kept.days[count] = days[place] ?? 0;
    kept.results[count] = results[place] ?? 0;
    kept.returns[count] = returns[place] ?? 0;
    kept.rs[count] = rs[place] ?? 0;
    count += 1;
  }
  return {
    days: kept.days.subarray(0, count),
    results: kept.results.subarray(0, count),
    returns: kept.returns.subarray(0, count),
    rs: kept.rs.subarray(0, count),
  };
}

export type LeftReason = 'tradesPerDay' | 'lossLimit' | 'profitTarget' | 'noRisk';

/** What became of each trade: why it was left out, or else its result and the balance after it. */
type RunLog = { left: (LeftReason | null)[]; results: Float64Array; balances: Float64Array };

export type RunFigures = {
  taken: number;
  /** Days on which a trade at least was left out. */
  cutDays: number;
  net: number;
  maxDrawdown: number;
  /** The balance from which the largest fall began. */
  fallFrom: number;
  /** Places among the trades taken: the one that made that high, -1 for the start, and the one at the bottom. */
  drawdownSpan: { from: number; to: number } | null;
};

export function runLog(trades: number): RunLog {
  return {
    left: new Array<LeftReason | null>(trades).fill(null),
    results: new Float64Array(trades),
    balances: new Float64Array(trades),
  };
}

// Running sums carry rounding noise: -195.23 - 158.82 - 145.95 stays a hair above -500.
const NOISE = 1e-9;
const HALF_CENT = 0.005;

/** Replays the trades under the rules. They look at what was already taken that day: who crosses a limit is taken. */
export function runRules({ days, results, returns, rs }: RunInput, params: SimParams, log?: RunLog): RunFigures {
  const limits = limitsOf(params);
  const { sizing } = params;
  const today = { day: Number.NaN, count: 0, money: 0, r: 0, isCut: false };
  let balance = params.startBalance;
  let high = balance;
  let highAt = -1;
  let taken = 0;
  let cutDays = 0;
  let maxDrawdown = 0;
  let fallFrom = high;
  let from = -1;
  let to = -1;
  for (let place = 0; place < days.length; place += 1) {
    const day = days[place] ?? 0;
    if (day !== today.day) {
      today.day = day;
      today.count = 0;
      today.money = 0;
      today.r = 0;
      today.isCut = false;
    }
    const perDollar = returns[place] ?? Number.NaN;
    const reason = stopReason(limits, today) ?? (sizing.mode !== 'actual' && Number.isNaN(perDollar) ? 'noRisk' : null);
    if (reason) {
      if (log) log.left[place] = reason;
      if (!today.isCut) cutDays += 1;
      today.isCut = true;
      continue;
    }

    const result = sizing.mode === 'actual' ? (results[place] ?? 0) : roundCents(perDollar * stakeOf(sizing, balance));
    today.count += 1;
    today.money += result;
    today.r += rs[place] ?? 0;
    balance = roundCents(balance + result);
    if (balance > high) {
      high = balance;
      highAt = taken;
    } else if (high - balance > maxDrawdown + HALF_CENT) {
      maxDrawdown = roundCents(high - balance);
      fallFrom = high;
      from = highAt;
      to = taken;
    }
    taken += 1;
    if (log) {
      log.results[place] = result;
      log.balances[place] = balance;
    }
  }
  const net = roundCents(balance - params.startBalance);
  return { taken, cutDays, net, maxDrawdown, fallFrom, drawdownSpan: maxDrawdown > 0 ? { from, to } : null };
}

function stakeOf(sizing: Exclude<Sizing, { mode: 'actual' }>, balance: number): number {
  return sizing.mode === 'fixed' ? sizing.risk : sizing.share * Math.max(0, balance);
}

type Limits = { count: number; loss: number; profit: number; lossR: number; profitR: number };

function limitsOf(params: SimParams): Limits {
  return {
    count: params.maxTradesPerDay ?? Number.POSITIVE_INFINITY,
    loss: NOISE - (params.dailyLossLimit ?? Number.POSITIVE_INFINITY),
    profit: (params.dailyProfitTarget ?? Number.POSITIVE_INFINITY) - NOISE,
    lossR: NOISE - (params.dailyLossLimitR ?? Number.POSITIVE_INFINITY),
    profitR: (params.dailyProfitTargetR ?? Number.POSITIVE_INFINITY) - NOISE,
  };
}

function stopReason(limits: Limits, today: { count: number; money: number; r: number }): LeftReason | null {
  if (today.count >= limits.count) return 'tradesPerDay';
  if (today.money <= limits.loss || today.r <= limits.lossR) return 'lossLimit';
  if (today.money >= limits.profit || today.r >= limits.profitR) return 'profitTarget';
  return null;
}
