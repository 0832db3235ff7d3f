/*
 * Holds pairs of settings against removesSooner: the new one must be on, and either the old one
 * was off or its wait was longer.
 */
import { expect, it } from 'vitest';
import { type RetentionSettings, removesSooner } from './retention';

const OFF: RetentionSettings = { enabled: false, amount: 30, unit: 'days' };
const DAY: RetentionSettings = { enabled: true, amount: 1, unit: 'days' };

// A day and 24 hours both come to 86,400,000 ms, and an equal wait removes nothing sooner.
it.each<[string, RetentionSettings, RetentionSettings, boolean]>([
  ['switched on', OFF, { ...OFF, enabled: true }, true],
  ['shortened while off', OFF, { ...OFF, amount: 1 }, false],
  ['a day becomes an hour', DAY, { ...DAY, unit: 'hours' }, true],
  ['a day becomes 24 hours', DAY, { enabled: true, amount: 24, unit: 'hours' }, false],
  ['lengthened', DAY, { ...DAY, amount: 2 }, false],
  ['switched off', DAY, { ...DAY, enabled: false, unit: 'minutes' }, false],
])('removes sooner: %s', (_, now, next, expected) => expect(removesSooner(next, now)).toBe(expected));
