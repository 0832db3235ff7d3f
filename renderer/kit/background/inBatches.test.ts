/*
 * Five items in twos make three calls, the last with one item.
 */
import { expect, it } from 'vitest';
import { inBatches } from './inBatches';

it('sends every item once, never more than the operation takes', async () => {
  const answers = await inBatches([1, 2, 3, 4, 5], 2, async (batch) => batch);
  expect(answers).toEqual([[1, 2], [3, 4], [5]]);
});
