import type { PriceBlock } from './readScidRange';

/** Prices as the file stores them, and the first records that have them. */
export type StoredExtremes = { high: number; highIndex: number; low: number; lowIndex: number };

/**
 * The highest and the lowest price of the block; undefined when none of its records has a price. This loop sees every
 * record, many millions for a long trade.
 */
export function storedExtremes({ file, bytes, start, end }: PriceBlock): StoredExtremes | undefined {
  const { recordSize } = file;
  let high = 0;
  let highOffset = 0;
  let low = Number.POSITIVE_INFINITY;
  let lowOffset = 0;
  for (let offset = start * recordSize; offset < end * recordSize; offset += recordSize) {
    const open = bytes.getFloat32(offset + 8, true);
    // A record without an opening price is a single trade, made at its closing price.
    const isTrade = open === 0 || open < -1e30;
    const recordHigh = bytes.getFloat32(offset + (isTrade ? 20 : 12), true);
    const recordLow = isTrade ? recordHigh : bytes.getFloat32(offset + 16, true);
    if (recordHigh > high && recordLow > 0) {
      high = recordHigh;
      highOffset = offset;
    }
    if (recordLow < low && recordLow > 0 && recordHigh > 0) {
      low = recordLow;
      lowOffset = offset;
    }
  }
  return high === 0 ? undefined : { high, highIndex: highOffset / recordSize, low, lowIndex: lowOffset / recordSize };
}
