import type { PropRules } from '../../prop/propRules';
import { reachesDailyLimit } from '../../prop/runningAccount';
import { roundCents } from '../../values/money';
import { columnsOf, placesOfDay, type SimDays, scaled, tradeAt } from '../days/simDays';

/**
 * A pool of days made ready for one firm's rules. Simulations play the same days thousands of times, and nearly all of
 * them pass without harm: such a day is taken as one trade.
 */
export type AccountDays = {
  rules: PropRules;
  days: SimDays;
  /** For each day: its result, its lowest and highest point from the open, and its deepest fall from a high. */
  net: Float64Array;
  /** Endlessly low for a day that must be played trade by trade, whatever the balance. */
  low: Float64Array;
  high: Float64Array;
  fall: Float64Array;
};

export function accountDays(rules: PropRules, pool: SimDays): AccountDays {
  const steady = hasSteadyLimit(rules);
  const days = steady && rules.maxContracts !== null ? capped(pool, rules.maxContracts) : pool;
  const ready: AccountDays = {
    rules,
    days,
    net: new Float64Array(days.ends.length),
    low: new Float64Array(days.ends.length),
    high: new Float64Array(days.ends.length),
    fall: new Float64Array(days.ends.length),
  };
  const smallestLimit = steady ? Number.POSITIVE_INFINITY : lowestLimit(rules);
  for (let day = 0; day < days.ends.length; day += 1) foldDay(ready, day, smallestLimit);
  return ready;
}

/** Whether the trader has lost the daily limit and stops; a limit of 0 lets no trade through at all. */
export function stopsForDay({ dailyLossLimit }: PropRules, loss: number): boolean {
  return dailyLossLimit !== null && roundCents(loss) >= dailyLossLimit;
}

function foldDay({ rules, days, net, low, high, fall }: AccountDays, day: number, smallestLimit: number): void {
  const { from, to } = placesOfDay(days, day);
  let result = 0;
  let lowest = 0;
  let highest = 0;
  let deepest = 0;
  const reach = (worth: number) => {
    if (worth < lowest) lowest = worth;
    if (highest - worth > deepest) deepest = highest - worth;
  };
  for (let place = from; place < to && !stopsForDay(rules, -result); place += 1) {
    if ((days.contracts[place] ?? 0) > smallestLimit) lowest = Number.NEGATIVE_INFINITY;
    reach(result + (days.mae[place] ?? 0));
    highest = Math.max(highest, result + (days.mfe[place] ?? 0));
    result = roundCents(result + (days.net[place] ?? 0));
    highest = Math.max(highest, result);
    reach(result);
  }
  net[day] = result;
  low[day] = rules.dailyLossBreaches && reachesDailyLimit(rules, -lowest) ? Number.NEGATIVE_INFINITY : lowest;
  high[day] = highest;
  fall[day] = roundCents(deepest);
}

/** Whether the contract limit is the same at every balance. */
function hasSteadyLimit({ contractScaling, reducedContracts }: PropRules): boolean {
  return contractScaling.length === 0 && reducedContracts === null;
}

function lowestLimit({ contractScaling, reducedContracts, maxContracts }: PropRules): number {
  const limits = [reducedContracts, maxContracts, ...contractScaling.map((step) => step.contracts)];
  return Math.min(...limits.filter((limit) => limit !== null));
}

/** Trades above the limit are taken at the limit. */
export function atLimit(days: SimDays, place: number, limit: number | null) {
  const trade = tradeAt(days, place);
  return limit !== null && trade.contracts > Math.max(0, limit) ? scaled(trade, limit / trade.contracts) : trade;
}

function capped(days: SimDays, limit: number): SimDays {
  if (!days.contracts.some((contracts) => contracts > limit)) return days;
  return {
    ends: days.ends,
    ...columnsOf(Array.from(days.contracts, (_, place) => atLimit(days, place, limit))),
  };
}
