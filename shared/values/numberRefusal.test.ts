import { expect, it } from 'vitest';
import { numberRefusal } from './numberRefusal';
import { typedNumber } from './typedNumber';

const HOW = 'Write numbers as in 6,000.25.';

it.each([
  ['6000,25', HOW],
  ['6.000,25 $', HOW],
  ['2.000.000', HOW],
  ['-6,000.25', 'Too low.'],
  ['5 200', 'Too low.'],
  ['1e3', 'Too low.'],
  ['MES, long', 'Too low.'],
  [',', 'Too low.'],
  ['', 'Too low.'],
])('says of %j: %s', (text, words) => expect(numberRefusal(text, typedNumber(text), 'Too low.')).toBe(words));
