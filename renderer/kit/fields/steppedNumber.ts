export type Steps = { step?: number; min?: number; max?: number };

/** The next number that an arrow key leads to: whole steps from the least one, within the limits. */
export function steppedNumber(now: number, key: 'ArrowUp' | 'ArrowDown', steps: Steps): number {
  const { step = 1, min = 0, max = Number.MAX_SAFE_INTEGER } = steps;
  // Twelve digits: 0.15 is 2.9999999999999996 steps of 0.05.
  const place = exact((now - min) / step);
  const next = key === 'ArrowUp' ? Math.floor(place) + 1 : Math.ceil(place) - 1;
  return Math.min(max, Math.max(min, exact(min + next * step)));
}

function exact(value: number): number {
  return Number(value.toPrecision(12));
}
