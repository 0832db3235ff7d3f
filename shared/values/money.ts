/** Rounds to whole cents, halves up; never answers -0, which would be shown as "-$0.00". */
export function roundCents(value: number): number {
  return Math.round(value * 100) / 100 + 0;
}

/**
 * Rounds what results in R add up to, finely enough that the errors of thousands of trades stay unseen. What cancels
 * out is nothing, not the little that rounding left of it.
 */
export function roundSum(value: number): number {
  return Math.abs(value) < 1e-5 ? 0 : Math.round(value * 1e6) / 1e6;
}

/** A result as it is shown, sorted by and handed on; a missing one stays so. */
export function shownValue(value: number | null): number | null {
  return value === null ? null : roundCents(value);
}

/** 1, -1, or 0 for what is shown as nothing, such as an average of -0.004. */
export function shownSign(value: number): number {
  return Math.sign(roundCents(value));
}
