/*
 * Runs the reading and writing of preferences against a fake window, without React. Reads must
 * fall back to the default for whatever they can't use, and writes must reach listeners whether or
 * not storage takes them. Each test starts with an empty store that accepts writes; setting
 * `refuses` makes later writes throw.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { PREFERENCE_EVENT, readPersistentState, writePersistentState } from './preferences';

const KEY = 'ui.navPosition';
const isPosition = (value: unknown): value is string => value === 'top' || value === 'left';

let stored: Map<string, string>;
let refuses: boolean;

beforeEach(() => {
  stored = new Map();
  refuses = false;
  const localStorage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => {
      if (refuses) throw new Error('full');
      stored.set(key, value);
    },
  };
  // A real `EventTarget`, so that dispatched preference events reach the listeners a test adds.
  vi.stubGlobal('window', Object.assign(new EventTarget(), { localStorage }));
});
afterEach(() => vi.unstubAllGlobals());

it.each([
  { name: 'a valid value', json: '"left"', expected: 'left' },
  { name: 'text that is not JSON', json: 'left', expected: 'top' },
  { name: 'a value that fails its check', json: '"right"', expected: 'top' },
  { name: 'an older value brought forward', json: '"side"', expected: 'left' },
  { name: 'an older value that can not be brought forward', json: '7', expected: 'top' },
])('reads $name', ({ json, expected }) => {
  stored.set(KEY, json);
  const upgrade = (value: unknown) => {
    // For the stored 7 this throws inside the read, which must answer with the default and not
    // pass the error on.
    if (typeof value !== 'string') throw new Error('not a position');
    return value === 'side' ? 'left' : value;
  };
  expect(readPersistentState(KEY, 'top', isPosition, upgrade)).toBe(expected);
});

it('does not ask the check about a preference that was never stored', () => {
  // It would accept anything, so only the count of its calls shows that the read stopped before
  // it.
  const check = vi.fn(() => true);
  expect(readPersistentState(KEY, 'top', check as unknown as typeof isPosition)).toBe('top');
  expect(check).not.toHaveBeenCalled();
});

it('announces a new value even when storage refuses it', () => {
  const heard: unknown[] = [];
  window.addEventListener(PREFERENCE_EVENT, (event) => heard.push((event as CustomEvent).detail));
  writePersistentState(KEY, 'left');
  refuses = true;
  writePersistentState(KEY, 'top');
  expect(heard).toEqual([
    { key: KEY, json: '"left"' },
    { key: KEY, json: '"top"' },
  ]);
  // The refused write left the earlier value in the store, though listeners heard "top".
  expect(stored.get(KEY)).toBe('"left"');
});
