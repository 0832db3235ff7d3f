/*
 * Checks that stored ids resolve to a listed dimension or a combination of several, and that
 * `keysOf` and `keyTest` of the result agree on the keys.
 */
import { expect, it } from 'vitest';
import { testTrade } from '../stats/testTrade';
import { type Dimension, keyTest } from './dimension';
import { dimensionById } from './dimensionById';

const dimension = (id: string, title: string, ...keys: string[]): Dimension => ({ id, title, keysOf: () => keys });

/**
 * Breakout comes twice but is expected once in the combined keys. In "combo:value:a+b+side",
 * taking `value:a` first would leave "b+side+", which no listed id fits.
 */
const DIMENSIONS = [
  dimension('tag:7', 'Strategies', 'Breakout', 'Fade', 'Breakout'),
  dimension('side', 'Side', 'Long'),
  dimension('session', 'Session time'),
  dimension('value:a', 'a', '1–2'),
  dimension('value:a+b', 'a+b', '3–4'),
];

it.each([
  { id: 'side', title: 'Side', keys: ['Long'] },
  { id: 'combo:tag:7+side', title: 'Strategies · Side', keys: ['Breakout · Long', 'Fade · Long'] },
  { id: 'combo:side+session', title: 'Side · Session time', keys: [] },
  { id: 'combo:value:a+b+side', title: 'a+b · Side', keys: ['3–4 · Long'] },
])('resolves $id', ({ id, title, keys }) => {
  const found = dimensionById(DIMENSIONS, id);
  expect(found).toMatchObject({ id, title });
  expect(found?.keysOf(testTrade())).toEqual(keys);
  // The extra keys have one wrong part or one part too many, so the test must match whole keys.
  const tried = [...keys, 'Fade · Short', '3–4 · Long · Long'];
  expect(found && tried.filter((key) => keyTest(found, key)(testTrade()))).toEqual(keys);
});

// A combination needs two listed parts: "combo:side" has only one, and "hour" isn't listed.
it.each(['hour', 'combo:side', 'combo:side+hour', 'combo:'])('finds nothing under %s', (id) => {
  expect(dimensionById(DIMENSIONS, id)).toBeUndefined();
});
