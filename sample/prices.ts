import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { type TestRecord, writePriceFile } from '../main/sierra/prices/testPriceFile';
import { isoDay } from '../shared/time/tradingDay';
import { instantOf, MARKET_ZONE } from '../shared/time/zoneTime';
import { findContract } from '../shared/trades/contracts';
import type { ImportedTrade } from '../shared/trades/trade';
import { groupBy } from '../shared/values/groupBy';
import { seededRandom } from '../shared/values/seededRandom';
import { stopTicks } from './markets';

/** A price at a moment of the exchange's clock, written as if it were UTC. */
export type Price = { time: number; price: number };
type Stretch = { to: Price; step: number; low: number; high: number };

const BEFORE = 45 * 60_000;
const AFTER = 75 * 60_000;
/** How far prices usually move within a minute, as a share of the usual stop. */
const SWING = 0.2;
/** Between trades nothing holds the prices, and fewer of them will do. */
const FREE = { step: 15_000, low: Number.NEGATIVE_INFINITY, high: Number.POSITIVE_INFINITY };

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
    const records: TestRecord[] = list.map(({ time, price }) => ({ time: time + offsetOn(isoDay(time)), price }));
    writePriceFile(join(folder, `${contract}-CME.scid`), records);
  }
}

const offsets = new Map<string, number>();

/** From the exchange's clock to UTC; it changes at night only. */
function offsetOn(day: string): number {
  let offset = offsets.get(day);
  if (offset === undefined) {
    const noon = `${day}T12:00:00`;
    offset = instantOf(noon, MARKET_ZONE) - Date.parse(`${noon}Z`);
    offsets.set(day, offset);
  }
  return offset;
}

function pricesOfDay(trades: readonly ImportedTrade[], random: () => number): Price[] {
  const [first] = trades;
  if (!first) return [];
  const tick = findContract(first.symbol)?.tickSize ?? 1;
  const usualStop = stopTicks(first.symbol) * tick;
  const away = () => (random() - 0.5) * usualStop * 3;
  const prices: Price[] = [];
  let from: Price = { time: timeOf(first.entryTime) - BEFORE, price: first.entryPrice + away() };
  const go = (stretch: Stretch) => {
    for (const { time, price } of walk(from, stretch, usualStop * SWING, random)) {
      prices.push({ time, price: Math.round(price / tick) * tick });
    }
    from = stretch.to;
  };
  for (const trade of trades) {
    go({ ...FREE, to: { time: timeOf(trade.entryTime), price: trade.entryPrice } });
    for (const { time, price } of trade.exits) {
      go({ step: 2000, ...roomOf(trade, usualStop, tick), to: { time: timeOf(time), price } });
    }
  }
  go({ ...FREE, to: { time: from.time + AFTER, price: from.price + away() } });
  return [...prices, from];
}

/** The prices that the trade may see: short of its stop, and somewhat better than its best exit. */
function roomOf({ direction, entryPrice, exits, stopPrice }: ImportedTrade, usualStop: number, tick: number) {
  const reached = [entryPrice, ...exits.map(({ price }) => price)];
  const [lowest, highest] = [Math.min(...reached), Math.max(...reached)];
  return direction === 'long'
    ? { low: Math.min((stopPrice ?? entryPrice - usualStop) + tick, lowest), high: highest + usualStop * 0.4 }
    : { low: lowest - usualStop * 0.4, high: Math.max((stopPrice ?? entryPrice + usualStop) - tick, highest) };
}

/** A random walk that is pulled to where it must arrive; its start is part of it, its end is not. */
function walk(from: Price, { to, step, low, high }: Stretch, perMinute: number, random: () => number): Price[] {
  const steps = Math.max(1, Math.floor((to.time - from.time) / step));
  const swing = perMinute * Math.sqrt(step / 60_000);
  const prices = [from];
  let { price } = from;
  for (let done = 1; done < steps; done += 1) {
    // Three numbers from 0 to 1 add up to nearly a bell curve around 1.5, half as wide as 1.
    price += (to.price - price) / (steps - done + 1) + (random() + random() + random() - 1.5) * 2 * swing;
    price = Math.min(high, Math.max(low, price));
    prices.push({ time: from.time + done * step, price });
  }
  return prices;
}

export function timeOf(wallTime: string): number {
  return Date.parse(`${wallTime}Z`);
}
