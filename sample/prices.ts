import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { type TestRecord, writePriceFile } from '../main/sierra/prices/testPriceFile';
import { instantOf, MARKET_ZONE } from '../shared/time/zoneTime';
import { findContract } from '../shared/trades/contracts';
import type { ImportedTrade } from '../shared/trades/trade';
import { seededRandom } from '../shared/values/seededRandom';

/** A price at a moment of the exchange's clock, written as if it were UTC. */
export type Price = { time: number; price: number };
type Stretch = { to: Price; step: number; low: number; high: number };

const BEFORE = 45 * 60_000;
const AFTER = 75 * 60_000;

/** Prices that run through every entry and exit, by contract. While a trade is open they stay on its side of the stop. */
export function samplePrices(trades: readonly ImportedTrade[]): Map<string, Price[]> {
  const byContract = groupBy(trades, ({ contract }) => contract);
  const random = seededRandom(7);
  return new Map(
    [...byContract].map(([contract, list]) => {
      const byDay = groupBy(list, ({ entryTime }) => entryTime.slice(0, 10));
      return [contract, [...byDay.values()].flatMap((day) => pricesOfDay(day, random))];
    }),
  );
}

export function writePriceFiles(folder: string, prices: ReadonlyMap<string, readonly Price[]>): void {
  mkdirSync(folder, { recursive: true });
  for (const [contract, list] of prices) {
    const records: TestRecord[] = list.map(({ time, price }) => ({
      time: instantOf(new Date(time).toISOString().slice(0, 23), MARKET_ZONE),
      price,
    }));
    writePriceFile(join(folder, `${contract}-CME.scid`), records);
  }
}

function pricesOfDay(trades: readonly ImportedTrade[], random: () => number): Price[] {
  const [first] = trades;
  const last = trades.at(-1);
  if (!first || !last) return [];
  const tick = findContract(first.symbol)?.tickSize ?? 1;
  const risk = typicalRisk(first, tick);
  const prices: Price[] = [];
  let from: Price = { time: timeOf(first.entryTime) - BEFORE, price: first.entryPrice + (random() - 0.5) * risk * 4 };
  const go = (stretch: Stretch) => {
    for (const price of walk(from, stretch, risk, random)) {
      prices.push({ ...price, price: Math.round(price.price / tick) * tick });
    }
    from = stretch.to;
  };
  const free = { step: 15_000, low: Number.NEGATIVE_INFINITY, high: Number.POSITIVE_INFINITY };
  for (const trade of trades) {
    go({ ...free, to: { time: timeOf(trade.entryTime), price: trade.entryPrice } });
    for (const { time, price } of trade.exits)
      go({ step: 2000, ...roomOf(trade, tick), to: { time: timeOf(time), price } });
  }
  go({ ...free, to: { time: from.time + AFTER, price: from.price + (random() - 0.45) * risk * 4 } });
  return [...prices, from];
}

/** The prices that the trade may see: short of its stop, and somewhat better than its best exit. */
function roomOf(
  { direction, entryPrice, exits, symbol, stopPrice }: ImportedTrade,
  tick: number,
): { low: number; high: number } {
  const reached = exits.map(({ price }) => price);
  const risk = typicalRisk({ symbol, entryPrice, stopPrice }, tick);
  const against = stopPrice ?? (direction === 'long' ? entryPrice - risk : entryPrice + risk);
  return direction === 'long'
    ? { low: Math.min(against + tick, ...reached), high: Math.max(entryPrice, ...reached) + risk * 0.4 }
    : { low: Math.min(entryPrice, ...reached) - risk * 0.4, high: Math.max(against - tick, ...reached) };
}

function typicalRisk(
  { entryPrice, stopPrice }: Pick<ImportedTrade, 'symbol' | 'entryPrice' | 'stopPrice'>,
  tick: number,
) {
  return stopPrice === null ? tick * 40 : Math.abs(entryPrice - stopPrice);
}

/** A random walk that is pulled to where it must arrive; its start is part of it, its end is not. */
function walk(from: Price, { to, step, low, high }: Stretch, risk: number, random: () => number): Price[] {
  const steps = Math.max(1, Math.floor((to.time - from.time) / step));
  const swing = (risk * 1.1) / Math.sqrt(steps);
  const prices = [from];
  let { price } = from;
  for (let done = 1; done < steps; done += 1) {
    price += (to.price - price) / (steps - done + 1) + (random() + random() + random() - 1.5) * swing * 1.4;
    price = Math.min(high, Math.max(low, price));
    prices.push({ time: from.time + done * step, price });
  }
  return prices;
}

function timeOf(wallTime: string): number {
  return Date.parse(`${wallTime}Z`);
}

function groupBy<T>(items: readonly T[], keyOf: (item: T) => string): Map<string, T[]> {
  const groups = new Map<string, T[]>();
  for (const item of items) {
    const group = groups.get(keyOf(item));
    if (group) group.push(item);
    else groups.set(keyOf(item), [item]);
  }
  return groups;
}
