import { roundCents, roundSum } from '../../values/money';
import { type Exits, keptExits, markedPlaces } from './exits';

/** How much each trade stakes: as it did, an amount, or a share of the balance before it. */
export type Sizing = { mode: 'actual' } | { mode: 'fixed'; risk: number } | { mode: 'percent'; share: number };

/** When a day ends; null and a missing limit are none. */
export type DayLimits = {
  maxTradesPerDay: number | null;
  /** In money. */
  dailyLossLimit: number | null;
  dailyProfitTarget: number | null;
  dailyLossLimitR?: number | null;
  dailyProfitTargetR?: number | null;
};

/** The rules of a run. */
export type SimParams = DayLimits & { startBalance: number; sizing: Sizing };

/** Trades as plain numbers in the order of entry, so that thousands of runs can go over them. */
export type RunInput = Exits & {
  /** Equal for trades of one trading day. */
  days: Int32Array;
  /** In money, as traded, in whole cents. */
  results: Float64Array;
  /** What each dollar at risk brought after commissions; NaN for a trade without a risk. */
  returns: Float64Array;
  /** In R, for the day's limits. */
  rs: Float64Array;
};

/** The trades that are marked with 1. */
export function onlyKept({ days, results, returns, rs, ...exits }: RunInput, isKept: Uint8Array): RunInput {
  const places = markedPlaces(isKept);
  const kept = places.length;
  return {
    days: pick(days, places, new Int32Array(kept)),
    results: pick(results, places, new Float64Array(kept)),
    returns: pick(returns, places, new Float64Array(kept)),
    rs: pick(rs, places, new Float64Array(kept)),
    ...keptExits(exits, places),
  };
}

function pick<Column extends Int32Array | Float64Array>(from: Column, places: Int32Array, to: Column): Column {
  for (let place = 0; place < places.length; place += 1) to[place] = from[places[place] ?? 0] ?? 0;
  return to;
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

const CENT = 0.01;
const NOISE = 1e-9;

/**
 * Replays the trades under the rules. A day's limits look at the results that were known at an entry, the first to end
 * first: one that reaches a limit ends the day, whatever the open trades still bring.
 */
export function runRules(trades: RunInput, params: SimParams, log?: RunLog): RunFigures {
  const { days, results, returns, rs, ended, endedBefore, own, ownEnds } = trades;
  const limits = limitsOf(params);
  const { sizing, dailyLossLimit, dailyProfitTarget } = params;
  // What trades make at other sizes matters to limits in money alone. Hundreds of runs have none, and a list takes long.
  const isSized = sizing.mode !== 'actual' && (dailyLossLimit ?? dailyProfitTarget) !== null;
  const made = isSized ? new Float64Array(days.length) : results;
  const isLeft = (place: number) => sizing.mode !== 'actual' && Number.isNaN(returns[place]);
  const today = { day: Number.NaN, count: 0, known: 0, money: 0, r: 0, isCut: false };
  /** Answers how far the results count: the one that reaches a limit is the last. */
  const addResults = (exits: Int32Array, start: number, end: number) => {
    let at = start;
    for (; at < end && !stopReason(limits, today); at += 1) {
      const exit = exits[at] ?? 0;
      today.money += made[exit] ?? 0;
      if (!isLeft(exit)) today.r += rs[exit] ?? 0;
    }
    return at;
  };
  let ownAt = 0;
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
      today.known = place;
      today.money = 0;
      today.r = 0;
      today.isCut = false;
    }
    const before = endedBefore[place] ?? 0;
    if (today.known < before) today.known = addResults(ended, today.known, before);
    let stopped = stopReason(limits, today);
    const ownEnd = ownEnds[place] ?? 0;
    if (ownAt < ownEnd) {
      const { money, r } = today;
      addResults(own, ownAt, ownEnd);
      ownAt = ownEnd;
      stopped = stopReason(limits, today);
      if (!stopped) {
        // The other accounts look back on these only from the next second on.
        today.money = money;
        today.r = r;
      }
    }
    const perDollar = returns[place] ?? Number.NaN;
    const reason = stopped ?? (isLeft(place) ? 'noRisk' : null);
    if (reason) {
      if (log) log.left[place] = reason;
      if (!today.isCut) cutDays += 1;
      today.isCut = true;
      continue;
    }

    const result = sizing.mode === 'actual' ? (results[place] ?? 0) : roundCents(perDollar * stakeOf(sizing, balance));
    today.count += 1;
    if (isSized) made[place] = result;
    // Most trades end before the next entry while no other is open: counted here, they cost hundreds of runs no time.
    if (today.known === place && (endedBefore[place + 1] ?? 0) > place) {
      today.known += 1;
      today.money += result;
      today.r += rs[place] ?? 0;
    }
    balance = roundSum(balance + result);
    if (balance > high) {
      high = balance;
      highAt = taken;
    } else if (high - balance > maxDrawdown + CENT / 2) {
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

/** Sums below those of losses, and from those of profits on, end a day. */
type Limits = { count: number; loss: number; profit: number; lossR: number; profitR: number };

function limitsOf(params: DayLimits): Limits {
  return {
    count: params.maxTradesPerDay ?? Number.POSITIVE_INFINITY,
    loss: leastShownAs(CENT - (params.dailyLossLimit ?? Number.POSITIVE_INFINITY)),
    profit: leastShownAs(params.dailyProfitTarget ?? Number.POSITIVE_INFINITY),
    lossR: leastShownAs(CENT - (params.dailyLossLimitR ?? Number.POSITIVE_INFINITY)),
    profitR: leastShownAs(params.dailyProfitTargetR ?? Number.POSITIVE_INFINITY),
  };
}

/** The smallest sum that rounds to the value: a day of -1.996R, or one that noise keeps a hair above, has lost 2R. */
function leastShownAs(value: number): number {
  return value - CENT / 2 - NOISE;
}

function stopReason(limits: Limits, today: { count: number; money: number; r: number }): LeftReason | null {
  if (today.count >= limits.count) return 'tradesPerDay';
  if (today.money < limits.loss || today.r < limits.lossR) return 'lossLimit';
  if (today.money >= limits.profit || today.r >= limits.profitR) return 'profitTarget';
  return null;
}
