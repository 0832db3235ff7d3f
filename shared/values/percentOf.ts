/** A share as a percentage with one decimal. */
export function percentOf(share: number): number {
  return Math.round(share * 1000) / 10;
}
