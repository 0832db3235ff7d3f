/*
 * Holds versions against 1.4.1: parts compare as numbers, so 10 beats 1, and missing ones are 0.
 */
import { expect, it } from 'vitest';
import { versionAtLeast } from './versionAtLeast';

it.each([
  ['1.4.1', true],
  ['1.4.10', true],
  ['1.4.1-beta', true],
  ['2', true],
  ['1.4', false],
  ['1.3.9', false],
  ['', false],
])('%s is at least 1.4.1: %s', (version, expected) => expect(versionAtLeast(version, '1.4.1')).toBe(expected));
