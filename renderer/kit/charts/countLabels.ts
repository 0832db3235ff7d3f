import { roundStep } from '../../../shared/stats/distributionOf';

const LABELS = 8;

/** For `axisLabel` of counted points; a label at the very end stays clear of the amounts beside it. */
export function countLabels(from: number, to: number) {
  const places = roundCounts(from, to);
  const isAtEnd = to - (places.at(-1) ?? from) < 0.03 * (to - from);
  return { customValues: places, alignMaxLabel: isAtEnd ? 'right' : 'center' } as const;
}

/** The places, from 0, of the round counts between two places: 49 and 99 for the 50th and the 100th point. */
function roundCounts(from: number, to: number): number[] {
  const step = countStep((to - from) / LABELS);
  const first = Math.max(1, Math.ceil((from + 1) / step)) * step;
  const count = Math.max(0, Math.floor((to + 1 - first) / step) + 1);
  return Array.from({ length: count }, (_, number) => first + number * step - 1);
}

/** The next round whole number. */
export function countStep(raw: number): number {
  const step = Math.max(1, roundStep(raw));
  return Number.isInteger(step) ? step : 2 * step;
}
