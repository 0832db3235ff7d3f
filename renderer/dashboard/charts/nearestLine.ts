export type RollingLine = { window: number; averages: readonly (number | null)[] };

/** The line that passes closest to a value at a place; the first of two equally close ones. */
export function nearestLine(lines: readonly RollingLine[], place: number, value: number): RollingLine | undefined {
  let nearest: RollingLine | undefined;
  let least = Number.POSITIVE_INFINITY;
  for (const line of lines) {
    const average = line.averages[place] ?? null;
    if (average === null || Math.abs(average - value) >= least) continue;
    nearest = line;
    least = Math.abs(average - value);
  }
  return nearest;
}
