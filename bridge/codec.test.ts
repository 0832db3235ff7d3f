/*
 * Sends values through `encode` and `decode` and compares what comes out with what went in: first
 * small values, then a list long enough for the table form, then request arguments.
 */
import { expect, it } from 'vitest';
import { decode, decodeArguments, encode, encodeArguments } from './codec';

it.each([
  { name: 'nothing', value: undefined },
  { name: 'null', value: null },
  { name: 'a number that is none, deep inside', value: { postExit: { until: Number.NaN, ticks: 0 }, best: null } },
  { name: 'text that looks like JSON', value: ['null', '"', '\u0001', 'NaN'] },
  { name: 'infinities', value: [Number.POSITIVE_INFINITY, Number.NEGATIVE_INFINITY] },
])('$name arrives as it was', ({ value }) => expect(decode(encode(value))).toEqual(value));

it('keeps missing, null and NaN apart in a long list', () => {
  const onAll = { tag: 1, score: null };
  // 3000 records pass the codec's limit of 1000, so the list travels as a table. Keys vary with
  // the id: only records divisible by 3 have `reported`.
  const list = Array.from({ length: 3000 }, (_, id) => {
    const tags = [onAll, ...(id % 2 ? [] : [{ tag: id, score: Number.NaN }, id % 4 ? { tag: 2 } : onAll])];
    const common = { id, market: 'ES', stop: null, tags, exits: [], best: id % 2 ? null : Number.NaN };
    return id % 3 ? common : { ...common, reported: id % 2 ? null : 'ESZ5', until: undefined };
  });
  // An undefined key isn't written, and `toStrictEqual` tells it from an absent one.
  const plain = list.map((entry) => {
    const { until, ...rest } = { until: undefined, ...entry };
    return rest;
  });
  expect(decode(encode(list))).toStrictEqual(plain);
});

it('keeps missing arguments, null and NaN apart', () => {
  const sent = [1, undefined, null, Number.NaN, { value: null }];
  expect(decodeArguments(encodeArguments(sent))).toStrictEqual(sent);
});
