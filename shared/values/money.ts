/** Rounds to whole cents, halves up; never answers -0, which would be shown as "-$0.00". */
export function roundCents(value: number): number {
  return Math.round(value * 100) / 100 + 0;
}

/** 1, -1, or 0 for what is shown as nothing, such as an average of -0.004. */
export function shownSign(value: number): number {
  return Math.sign(roundCents(value));
}
