import type { ResultUnit } from '../trades/resultUnit';

/**
 * The result that a view's tints are held against: its largest, won or lost. It has a least size, so that a few cents
 * don't shine like a big day.
 */
export function tintScale(results: Iterable<number | null>, unit: ResultUnit): number {
  let largest = unit === 'dollars' ? 1 : 0.01;
  for (const result of results) largest = Math.max(largest, Math.abs(result ?? 0));
  return largest;
}
