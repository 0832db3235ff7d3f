import type { Exits } from '../../edge/simulation/exits';
import { roundCents } from '../../values/money';
import { placesOfDay, type SimDays } from '../days/simDays';

/** When the trader stops for the day; null is off. */
export type DayRules = {
  maxTrades: number | null;
  /** Money lost and won in the day's closed trades. */
  lossLimit: number | null;
  profitStop: number | null;
};

export function rulesInForce(rules: DayRules): number {
  return Object.values(rules).filter((limit) => limit !== null).length;
}

/** The days as far as the rules let them go: up to the first entry at which a result was known that reached a limit. */
export function underDayRules(days: SimDays & Exits, rules: DayRules): SimDays {
  const kept = new Uint32Array(days.net.length);
  let count = 0;
  const ends = days.ends.map((_, day) => {
    const { from, to } = placesOfDay(days, day);
    const end = lastPlace(days, rules, from, to);
    for (let place = from; place < end; place += 1) kept[count++] = place;
    return count;
  });
  const keep = (column: Float64Array) => {
    const values = new Float64Array(count);
    for (let place = 0; place < count; place += 1) values[place] = column[kept[place] ?? 0] ?? 0;
    return values;
  };
  return { ends, net: keep(days.net), mfe: keep(days.mfe), mae: keep(days.mae), contracts: keep(days.contracts) };
}

/** What the trades made that the rules took off the ends of the days. */
export function leftOut(all: SimDays, kept: SimDays): number[] {
  const results: number[] = [];
  for (let day = 0; day < all.ends.length; day += 1) {
    const { from, to } = placesOfDay(all, day);
    const { from: first, to: end } = placesOfDay(kept, day);
    for (let place = from + end - first; place < to; place += 1) results.push(all.net[place] ?? 0);
  }
  return results;
}

function lastPlace(
  { net, ended, endedBefore, own, ownEnds }: SimDays & Exits,
  { maxTrades, lossLimit, profitStop }: DayRules,
  from: number,
  to: number,
): number {
  const end = Math.min(to, from + (maxTrades ?? Number.POSITIVE_INFINITY));
  const lowest = -(lossLimit ?? Number.POSITIVE_INFINITY);
  const highest = profitStop ?? Number.POSITIVE_INFINITY;
  const isOver = (sum: number) => sum <= lowest || sum >= highest;
  let sum = 0;
  let known = from;
  for (let place = from; place < end; place += 1) {
    for (const before = endedBefore[place] ?? 0; known < before && !isOver(sum); known += 1) {
      sum = roundCents(sum + (net[ended[known] ?? 0] ?? 0));
    }
    let seen = sum;
    for (let at = ownEnds[place - 1] ?? 0; at < (ownEnds[place] ?? 0) && !isOver(seen); at += 1) {
      seen = roundCents(seen + (net[own[at] ?? 0] ?? 0));
    }
    if (isOver(seen)) return place;
  }
  return end;
}
