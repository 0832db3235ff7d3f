import type { ValueRange } from '../../../shared/trades/tradeFilter';
import { numberRefusal } from '../../../shared/values/numberRefusal';
import { typedNumber } from '../../../shared/values/typedNumber';
import { formatValue } from '../formatValue';

export type RangeBounds = Pick<ValueRange, 'min' | 'max'>;

/** "RSI 30–70", "RSI ≥ 30" or "RSI ≤ 70" */
export function rangeLabel({ name, min, max }: ValueRange): string {
  if (min !== undefined && max !== undefined) return `${name} ${formatValue(min)}–${formatValue(max)}`;
  if (min !== undefined) return `${name} ≥ ${formatValue(min)}`;
  return max === undefined ? name : `${name} ≤ ${formatValue(max)}`;
}

/** The names of the trades' values, then those that only the filter knows. */
export function rangeNames(names: readonly string[], ranges: readonly ValueRange[]): string[] {
  return [
    ...names,
    ...ranges.map(({ name }) => name).filter((name) => !names.some((known) => isSameName(known, name))),
  ];
}

export function rangeOf(name: string, ranges: readonly ValueRange[]): ValueRange | undefined {
  return ranges.find((range) => isSameName(range.name, name));
}

/** Puts the bounds in place of every range of that name, whatever its case; no bounds remove them. */
export function withRange(ranges: readonly ValueRange[], name: string, bounds: RangeBounds | null): ValueRange[] {
  const others = ranges.filter((range) => !isSameName(range.name, name));
  return bounds ? [...others, { name, ...bounds }] : others;
}

/** What two fields say; null when neither holds a number. */
export function readBounds(from: string, to: string): RangeBounds | null {
  const min = typedNumber(from);
  const max = typedNumber(to);
  if (min === undefined && max === undefined) return null;
  return { ...(min !== undefined && { min }), ...(max !== undefined && { max }) };
}

/** What to say of a text that the filter leaves out, since it is no number. */
export function boundProblem(text: string): string | null {
  if (text.trim() === '' || typedNumber(text) !== undefined) return null;
  return `The filter can't read “${text.trim()}”. ${numberRefusal(text, undefined, 'Enter a number, or leave empty.')}`;
}

function isSameName(a: string, b: string): boolean {
  return a.toLowerCase() === b.toLowerCase();
}
