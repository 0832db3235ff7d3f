import { roundCents } from '../values/money';

/** The items whose value lies from `from` up to, but not at, `to`. */
type DistributionBucket<T> = { from: number; to: number; items: T[] };

// Keeps a value that sits on a boundary in the upper bucket despite floating-point error.
const BOUNDARY_NOISE = 1e-9;
const SMALLEST_STEP = 0.01;

/** Groups the items into about `target` ranges of a round width, empty ones included; none is narrower than `smallest`. */
export function distributionOf<T>(
  items: readonly T[],
  value: (item: T) => number,
  target = 16,
  smallest = SMALLEST_STEP,
): DistributionBucket<T>[] {
  if (items.length === 0) return [];
  const values = items.map(value);
  let low = Number.POSITIVE_INFINITY;
  let high = Number.NEGATIVE_INFINITY;
  for (const result of values) {
    if (result < low) low = result;
    if (result > high) high = result;
  }
  const step = roundStep(Math.max((high - low) / target, smallest));
  const numberOf = (result: number) => Math.floor(result / step + BOUNDARY_NOISE);
  const first = numberOf(low);
  const buckets = Array.from({ length: numberOf(high) - first + 1 }, (_, place): DistributionBucket<T> => {
    const number = first + place;
    return { from: roundCents(number * step), to: roundCents((number + 1) * step), items: [] };
  });
  for (const [place, item] of items.entries()) buckets[numberOf(values[place] ?? low) - first]?.items.push(item);
  return buckets;
}

/** The next round width: 1, 2, 2.5 or 5 times a power of ten, to the cent. */
export function roundStep(raw: number): number {
  if (!(raw > SMALLEST_STEP)) return SMALLEST_STEP;
  const power = 10 ** Math.floor(Math.log10(raw));
  const factor = [1, 2, 2.5, 5].find((factor) => factor * power >= raw - BOUNDARY_NOISE) ?? 10;
  return roundCents(factor * power);
}
