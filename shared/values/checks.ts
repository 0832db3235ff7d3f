/** Small tests for values that came from outside: the page, a file or the journal's stored JSON. */

export type KeyedRecord = Record<string, unknown>;

export function isRecord(value: unknown): value is KeyedRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function isFiniteNumber(value: unknown): value is number {
  return typeof value === 'number' && Number.isFinite(value);
}

export function isAboveZero(value: unknown): value is number {
  return isFiniteNumber(value) && value > 0;
}

export function isWholeNumber(
  value: unknown,
  min = Number.NEGATIVE_INFINITY,
  max = Number.POSITIVE_INFINITY,
): value is number {
  return typeof value === 'number' && Number.isInteger(value) && value >= min && value <= max;
}

/** A row id of the journal. */
export function isId(value: unknown): value is number {
  return isWholeNumber(value, 1);
}

export function isText(value: unknown, maxLength = Number.POSITIVE_INFINITY, minLength = 0): value is string {
  return typeof value === 'string' && value.length >= minLength && value.length <= maxLength;
}

/** The text, or an empty one in place of anything else. */
export function textOf(value: unknown): string {
  return typeof value === 'string' ? value : '';
}

export function isListOf<T>(
  value: unknown,
  isEntry: (entry: unknown) => entry is T,
  max = Number.POSITIVE_INFINITY,
  min = 0,
): value is T[] {
  return Array.isArray(value) && value.length >= min && value.length <= max && value.every((entry) => isEntry(entry));
}

export function isOneOf<T extends string>(value: unknown, words: readonly T[]): value is T {
  return typeof value === 'string' && (words as readonly string[]).includes(value);
}
