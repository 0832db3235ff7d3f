import type { PriceBlock } from './readScidRange';
import { type StoredExtremes, storedExtremes } from './storedExtremes';
import type { TimedTrade } from './timedTrade';

/** Turns a price as a file stores it into the real one. */
export type PriceReader = (stored: number) => number;

/**
 * Undefined for another price level: where the file isn't of the trade's own month, its first record has to be at the entry
 * price.
 */
export function priceReader(block: PriceBlock, trade: TimedTrade, isOwnMonth: boolean): PriceReader | undefined {
  const { entryPrice, spec } = trade;
  const first = firstPrices(block);
  if (!first) return undefined;
  const scale = priceScale(first.high, entryPrice);
  if (scale === undefined) return undefined;
  if (!isOwnMonth && !isAtEntry({ high: first.high / scale, low: first.low / scale }, trade)) return undefined;
  const ticksPerPoint = 1 / spec.tickSize;
  return (stored) => exactPrice(stored / scale, ticksPerPoint);
}

function firstPrices(block: PriceBlock): StoredExtremes | undefined {
  for (let start = block.start; start < block.end; start += 1) {
    const prices = storedExtremes({ ...block, start, end: start + 1 });
    if (prices) return prices;
  }
  return undefined;
}

const SCALE_TOLERANCE = 0.2;

/** The power of ten that a file's prices are multiplied by, told from one of them; undefined when none fits. */
function priceScale(stored: number, entryPrice: number): number | undefined {
  if (!(stored > 0 && entryPrice > 0)) return undefined;
  const scale = 10 ** Math.round(Math.log10(stored / entryPrice));
  return Math.abs(stored / scale / entryPrice - 1) <= SCALE_TOLERANCE ? scale : undefined;
}

const ENTRY_TOLERANCE = 0.002;

/** Whether the trade's entry price lies among the prices, or next to them. */
export function isAtEntry({ high, low }: { high: number; low: number }, { entryPrice }: TimedTrade): boolean {
  const isNear = (price: number) => Math.abs(price - entryPrice) <= entryPrice * ENTRY_TOLERANCE;
  return isNear(high) || isNear(low) || (low <= entryPrice && entryPrice <= high);
}

const TICK_TOLERANCE = 1e-7;

/** Files hold 32-bit floats: 2651.300049 there is the tick 2651.3. A price between two ticks stays as it is. */
function exactPrice(price: number, ticksPerPoint: number): number {
  const tick = Math.round(price * ticksPerPoint) / ticksPerPoint;
  return Math.abs(tick - price) <= price * TICK_TOLERANCE ? tick : price;
}
