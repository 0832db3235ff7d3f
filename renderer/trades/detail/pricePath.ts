import type { Direction } from '../../../shared/trades/trade';

/** Places on a bar, in percent of its length from the left. */
export type Zone = { from: number; to: number };

type PricePath = {
  entry: number;
  exit: number;
  /** From the stop to the entry, and from the entry to the target; null where there is nothing between them. */
  risk: Zone | null;
  reward: Zone | null;
  /** From the entry to the exit, whichever is further left. */
  move: Zone;
  isWin: boolean;
};

type PathPrices = {
  direction: Direction;
  entry: number;
  exit: number;
  stop: number | null;
  target: number | null;
};

/** Where a trade's prices stand on a bar that has the stop at its left, for either side. */
export function pricePath({ direction, entry, exit, stop, target }: PathPrices): PricePath {
  const prices = [entry, exit, stop, target].filter((price) => price !== null);
  const low = Math.min(...prices);
  const high = Math.max(...prices);
  const span = high - low || 1;
  const isLong = direction === 'long';
  const placeOf = (price: number) => clamp(((isLong ? price - low : high - price) / span) * 100);

  const [start, end] = [placeOf(entry), placeOf(exit)];
  return {
    entry: start,
    exit: end,
    risk: stop === null ? null : zone(placeOf(stop), start),
    reward: target === null ? null : zone(start, placeOf(target)),
    move: { from: Math.min(start, end), to: Math.max(start, end) },
    isWin: isLong ? exit > entry : exit < entry,
  };
}

type HeatPath = {
  /** Where the trade stood at its entry: heat lies left of it, room right. */
  zero: number;
  exit: number;
  /** The share of the best open profit that the trade kept; null when there was nothing to keep. */
  kept: number | null;
};

/** Where a trade ended between its worst and its best moment; null when it never moved. */
export function heatPath(mae: number, mfe: number, result: number): HeatPath | null {
  const heat = Math.abs(Math.min(0, mae));
  const room = Math.max(0, mfe);
  const span = heat + room;
  if (span === 0) return null;
  return {
    zero: (heat / span) * 100,
    exit: clamp(((heat + result) / span) * 100),
    kept: room > 0 && result > 0 ? Math.min(1, result / room) : null,
  };
}

function clamp(percent: number): number {
  return Math.min(100, Math.max(0, percent));
}

function zone(from: number, to: number): Zone | null {
  return to > from ? { from, to } : null;
}
