import { expect, it } from 'vitest';
import { keepExtremes } from './thinLines';

it('keeps the lowest and highest point of each stretch, and the gaps', () => {
  const values = [1, 5, 2, 3, 0, 4, Number.NaN, 7, 7, 6];
  const kept = new Uint8Array(values.length);
  keepExtremes(kept, (index) => values[index] ?? 0, 0, values.length, 2);
  // 1 5 2 3 0 | 4 - 7 7 6
  expect([...kept]).toEqual([0, 1, 0, 0, 1, 1, 1, 1, 0, 0]);
});
