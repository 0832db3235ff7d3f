import { expect, it } from 'vitest';
import { readAmount } from './readAmount';

it.each([
  ['$1,500', 1500],
  ['.5', 0.5],
  ['50 %', 50],
  [' ', null],
  ['-5', undefined],
  ['0x10', undefined],
  ['200,000,000', undefined],
])('reads %j as %s', (text, amount) => expect(readAmount(text)).toBe(amount));
