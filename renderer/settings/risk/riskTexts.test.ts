/*
 * Checks which typed texts readRisk takes, and that an empty one gives null where a bad one gives
 * undefined.
 */
import { expect, it } from 'vitest';
import { readRisk } from './riskTexts';

it.each([
  ['1,500', 1500],
  [' 12.5 ', 12.5],
  ['.5', 0.5],
  ['5.', 5],
  ['', null],
  ['-5', undefined],
  ['1.500', undefined],
  ['1e3', undefined],
  ['1.2.3', undefined],
  ['.', undefined],
  ['0x10', undefined],
])('reads "%s" as %s', (text, amount) => expect(readRisk(text)).toBe(amount));
