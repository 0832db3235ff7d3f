import { roundCents } from '../../values/money';
import { placesOfDay, type SimDays } from '../days/simDays';

/** When the trader stops for the day; null is off. */
export type DayRules = {
  maxTrades: number | null;
  /** Money lost and won in the day's closed trades. */
  lossLimit: number | null;
  profitStop: number | null;
};

/** The days as far as the rules let them go: the trade that crosses a limit is still taken. */
export function underDayRules(days: SimDays, rules: DayRules): SimDays {
  const kept = new Uint32Array(days.net.length);
  let count = 0;
  const ends = days.ends.map((_, day) => {
    const { from, to } = placesOfDay(days, day);
    const end = lastPlace(days.net, rules, from, to);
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

function lastPlace(net: Float64Array, { maxTrades, lossLimit, profitStop }: DayRules, from: number, to: number) {
  const end = Math.min(to, from + (maxTrades ?? Number.POSITIVE_INFINITY));
  const lowest = -(lossLimit ?? Number.POSITIVE_INFINITY);
  const highest = profitStop ?? Number.POSITIVE_INFINITY;
  let sum = 0;
  let place = from;
  for (; place < end && sum > lowest && sum < highest; place += 1) sum = roundCents(sum + (net[place] ?? 0));
  return place;
}
