/*
 * Checks the order in which results are handed on when one is slow, one is rejected and one is
 * there at once.
 */
import { expect, it } from 'vitest';
import { inOrder } from './inOrder';

it('holds a quick answer back until the slow one before it is there, and none back for one that failed', async () => {
  const handOn = inOrder();
  const seen: string[] = [];
  const show = (text: string) => void seen.push(text);
  const slow = new Promise<string>((done) => setTimeout(done, 20, 'slow'));
  // Queued in this order within one tick.
  await Promise.all([
    handOn(slow).then(show),
    handOn(Promise.reject(new Error('gone'))).catch(() => show('failed')),
    handOn(Promise.resolve('quick')).then(show),
  ]);
  expect(seen).toEqual(['slow', 'failed', 'quick']);
});
