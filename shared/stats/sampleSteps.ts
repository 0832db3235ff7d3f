/** The trade numbers at which a simulated run is recorded: all of them, or `max` spread evenly up to the last. */
export function sampleSteps(count: number, max: number): number[] {
  if (count <= max) return Array.from({ length: count }, (_, place) => place + 1);
  return Array.from({ length: max }, (_, place) => Math.round(((place + 1) * count) / max));
}
