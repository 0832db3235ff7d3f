/** Rounds to whole cents, halves up; never answers -0, which would be shown as "-$0.00". */
export function roundCents(value: number): number {
  return Math.round(value * 100) / 100 + 0;
}
