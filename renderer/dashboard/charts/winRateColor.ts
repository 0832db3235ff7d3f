import { parseColor } from '../../../shared/values/parseColor';
import type { ColorStop } from '../../kit/charts/gradients';

/** Win rates at which the colour is fully that of losses, and fully that of gains. */
const ALL_LOSS = 0.3;
const ALL_PROFIT = 0.7;
const STOPS = 24;

export function winRateColor(rate: number, loss: string, profit: string): string {
  return blend(loss, profit, Math.min(1, Math.max(0, (rate - ALL_LOSS) / (ALL_PROFIT - ALL_LOSS))));
}

/** Gives every height of a shape between two win rates the colour of the rate that it stands for. */
export function winRateStops(top: number, bottom: number, loss: string, profit: string): ColorStop[] {
  return Array.from({ length: STOPS + 1 }, (_, place) => {
    const offset = place / STOPS;
    return { offset, color: winRateColor(top - offset * (top - bottom), loss, profit) };
  });
}

/** A colour between two, the shorter way round the colour wheel: red turns to green through amber, not through grey. */
export function blend(from: string, to: string, share: number): string {
  const [a, b] = [parseColor(from), parseColor(to)];
  if (!a || !b) return share < 0.5 ? from : to;
  const turn = ((b.h - a.h + 540) % 360) - 180;
  const hue = (a.h + turn * share + 360) % 360;
  const percent = (start: number, end: number) => `${((start + (end - start) * share) * 100).toFixed(1)}%`;
  return `hsl(${hue.toFixed(1)}, ${percent(a.s, b.s)}, ${percent(a.l, b.l)})`;
}
