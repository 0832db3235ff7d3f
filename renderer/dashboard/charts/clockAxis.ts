type Span = { start: number; end: number };

/** The whole hours around the minutes, at least one. */
export function hoursAround(points: readonly { x: number }[]): Span {
  let [low, high] = [24 * 60, 0];
  for (const { x } of points) {
    low = Math.min(low, x);
    high = Math.max(high, x);
  }
  const start = Math.floor(low / 60) * 60;
  return { start, end: Math.max(start + 60, Math.ceil(high / 60) * 60) };
}

/** The bounds of a still axis, and its labels on every hour or every other one. */
export function clockSteps({ start, end }: Span): { min: number; max: number; interval: number } {
  return { min: start, max: end, interval: end - start > 12 * 60 ? 120 : 60 };
}

const STEPS = [15, 30, 60, 120, 180, 240];

/** The minutes between two labels of an axis that is zoomed: never odd ones such as 50. */
export function clockStep(shownMinutes: number): number {
  return STEPS.find((step) => shownMinutes / step <= 12) ?? 360;
}
