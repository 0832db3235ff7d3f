import { isRecord, type KeyedRecord } from '../shared/values/checks';
import { fromTable, toTable } from './recordTable';

/**
 * Values cross the bridge as JSON text that keeps a missing value, null and NaN apart: null can mean "remove", so a
 * NaN must not arrive as one. Special numbers are marked when writing; the costly reviver only runs when a mark stands
 * in the text.
 */
const MARK = '\u0001number:';
const MARK_IN_TEXT = '\\u0001number:';
const SPECIAL = new Map<string, number>([
  [`${MARK}NaN`, Number.NaN],
  [`${MARK}Infinity`, Number.POSITIVE_INFINITY],
  [`${MARK}-Infinity`, Number.NEGATIVE_INFINITY],
]);

/** Begins the text of a list that is written as a table; no JSON begins so. */
const TABLE = '#';
const LONG_LIST = 1000;

export function encode(value: unknown): string {
  if (value === undefined) return '';
  return isLongRecordList(value) ? TABLE + write(toTable(value)) : write(value);
}

function isLongRecordList(value: unknown): value is KeyedRecord[] {
  return Array.isArray(value) && value.length >= LONG_LIST && value.every(isRecord);
}

function write(value: unknown): string {
  if (!holdsSpecialNumber(value)) return JSON.stringify(value);
  return JSON.stringify(value, (_key, entry) =>
    typeof entry === 'number' && !Number.isFinite(entry) ? `${MARK}${entry}` : entry,
  );
}

// Looking first is several times cheaper than handing every entry of a long list to a replacer.
function holdsSpecialNumber(value: unknown): boolean {
  if (typeof value === 'number') return !Number.isFinite(value);
  if (typeof value !== 'object' || value === null) return false;
  if (Array.isArray(value)) return value.some(holdsSpecialNumber);
  for (const key in value) if (holdsSpecialNumber((value as Record<string, unknown>)[key])) return true;
  return false;
}

export function decode(text: string): unknown {
  if (text === '') return undefined;
  return text.startsWith(TABLE) ? fromTable(read(text.slice(TABLE.length))) : read(text);
}

function read(text: string) {
  if (!text.includes(MARK_IN_TEXT)) return JSON.parse(text);
  return JSON.parse(text, (_key, entry) => (typeof entry === 'string' ? (SPECIAL.get(entry) ?? entry) : entry));
}

/** A list of arguments, in which a missing one in the middle stays missing and is not turned into null. */
export function encodeArguments(values: readonly unknown[]): string {
  return encode(values.map((value) => (value === undefined ? [] : [value])));
}

export function decodeArguments(text: string): unknown[] {
  const boxes = decode(text);
  if (!Array.isArray(boxes)) throw new Error('Invalid request');
  return boxes.map((box) => (Array.isArray(box) ? box[0] : undefined));
}
