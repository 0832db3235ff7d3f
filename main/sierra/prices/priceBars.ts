import { stoppedOut } from '../../../shared/trades/excursions';
import type { PriceReader } from './priceReader';
import { firstAt, type PriceBlock, timeOf } from './readScidRange';
import { storedExtremes } from './storedExtremes';
import type { TimedTrade } from './timedTrade';

/** The extreme prices of a stretch of time, with the moments when they were first reached. */
export type PriceBar = { time: number; high: number; highTime: number; low: number; lowTime: number };

/** How a trade's time is cut up: into parts of one width, and again after the moments where something changes. */
export type Stretches = { from: number; width: number; cuts: readonly number[] };

/**
 * Sums up a block of records: dozens can fall into a second, and only the extremes of each stretch matter to a trade.
 * After the exit, the first record that reaches the stop has a bar of its own.
 */
export function* priceBars(
  block: PriceBlock,
  trade: TimedTrade,
  stretches: Stretches,
  priceOf: PriceReader,
): Generator<PriceBar> {
  let { start } = block;
  while (start < block.end) {
    const rest = { ...block, start };
    const end = firstAt(rest, stretchEnd(timeOf(block, start), stretches));
    let stretch = { ...rest, end: Math.max(end, start + 1) };
    let bar = barOf(stretch, priceOf);
    if (bar && bar.time > trade.exitTime && reachesStop(bar, trade)) {
      stretch = cutAtStop(stretch, trade, priceOf);
      bar = barOf(stretch, priceOf);
    }
    if (bar) yield bar;
    start = stretch.end;
  }
}

/** The least by which two instants of these decades can differ: their fractions have 12 binary places. */
const SMALLEST_STEP = 2 ** -12;

/** When the stretch that holds the time is over. What happens at the very moment of a cut still belongs before it. */
function stretchEnd(time: number, { from, width, cuts }: Stretches): number {
  const partEnd = from + (Math.floor((time - from) / width) + 1) * width;
  const cut = cuts.find((moment) => moment >= time) ?? Number.POSITIVE_INFINITY;
  return Math.min(partEnd, cut + SMALLEST_STEP);
}

function barOf(stretch: PriceBlock, priceOf: PriceReader): PriceBar | undefined {
  const extremes = storedExtremes(stretch);
  return (
    extremes && {
      time: timeOf(stretch, stretch.start),
      high: priceOf(extremes.high),
      highTime: timeOf(stretch, extremes.highIndex),
      low: priceOf(extremes.low),
      lowTime: timeOf(stretch, extremes.lowIndex),
    }
  );
}

function reachesStop({ high, low }: PriceBar, trade: TimedTrade): boolean {
  return stoppedOut(trade, trade.direction === 'long' ? low : high, trade.stopPrice);
}

/** The records before the first one that reaches the stop, or that one alone. */
function cutAtStop(stretch: PriceBlock, trade: TimedTrade, priceOf: PriceReader): PriceBlock {
  const { start } = stretch;
  for (let index = start; index < stretch.end; index += 1) {
    const bar = barOf({ ...stretch, start: index, end: index + 1 }, priceOf);
    if (bar && reachesStop(bar, trade)) return { ...stretch, end: Math.max(index, start + 1) };
  }
  return stretch;
}
