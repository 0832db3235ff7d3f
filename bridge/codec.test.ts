import { expect, it } from 'vitest';
import { decode, decodeArguments, encode, encodeArguments } from './codec';

it.each([
  { name: 'nothing', value: undefined },
  { name: 'null', value: null },
  { name: 'a number that is none, deep inside', value: { postExit: { until: Number.NaN, ticks: 0 }, best: null } },
  { name: 'text that looks like JSON', value: ['null', '"', '\u0001', 'NaN'] },
  { name: 'infinities', value: [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY] },
])('$name arrives as it was', ({ value }) => expect(decode(encode(value))).toEqual(value));

it('keeps missing arguments, null and NaN apart', () => {
  const sent = [1, undefined, null, Number.NaN, { value: null }];
  expect(decodeArguments(encodeArguments(sent))).toStrictEqual(sent);
});
