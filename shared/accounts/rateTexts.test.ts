/*
 * Pins down how typed rates are read and which symbols are refused.
 */
import { expect, it } from 'vitest';
import { parseRate, symbolProblem } from './rateTexts';

// Null clears a rate and undefined refuses the text, so toBe must tell them apart. 1000 is the
// highest rate taken.
it.each([
  ['', null],
  ['  ', null],
  [' 2.5 ', 2.5],
  ['.5', 0.5],
  ['0', 0],
  ['1000', 1000],
  ['1000.01', undefined],
  ['-1', undefined],
  ['1,5', undefined],
  ['$2', undefined],
  ['0x10', undefined],
  ['two', undefined],
])('reads the rate %j as %s', (text, rate) => expect(parseRate(text)).toBe(rate));

// The form is checked before the list of known symbols.
it.each([
  ['', 'Use letters and numbers only, like ZM or MGC.'],
  ['Z M', 'Use letters and numbers only, like ZM or MGC.'],
  ['ABCDEFGHIJKLM', 'Use letters and numbers only, like ZM or MGC.'],
  ['ES', 'ES is already in the list.'],
  ['ZM', null],
])('says of the symbol %j: %s', (symbol, problem) => expect(symbolProblem(symbol, ['ES'])).toBe(problem));
