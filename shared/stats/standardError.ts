import { sumOf } from './average';

/** How far luck alone may well move the average of the values, which must be two or more. */
export function standardError(values: readonly number[], mean = sumOf(values) / values.length): number {
  const squares = values.reduce((total, value) => total + (value - mean) ** 2, 0);
  return Math.sqrt(squares / (values.length - 1) / values.length);
}
