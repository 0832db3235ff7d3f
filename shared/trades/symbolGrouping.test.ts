/*
 * Checks that `marketOf` returns symbols unchanged until grouping is on, and unknown symbols even
 * then.
 */
import { expect, it } from 'vitest';
import { marketOf, setSymbolGrouping } from './symbolGrouping';

it('counts micros under their full-size market only when asked to', () => {
  expect(marketOf('MES')).toBe('MES');
  setSymbolGrouping({ groupMicros: true });
  expect(['MES', 'ES', 'XYZ'].map(marketOf)).toEqual(['ES', 'ES', 'XYZ']);
});
