/*
 * Plays the box as a plain variable and checks what it holds once a send was taken, refused or
 * failed.
 */
import { expect, it } from 'vitest';
import { sendText } from './sendText';

const fail = async (): Promise<boolean> => {
  throw new Error('The journal is locked');
};

it.each([
  { name: 'taken', send: async () => true, next: '', left: '' },
  { name: 'taken while the next is typed', send: async () => true, next: 'two', left: 'two' },
  { name: 'refused', send: async () => false, next: '', left: 'one' },
  { name: 'refused while the next is typed', send: async () => false, next: 'two', left: 'two' },
  { name: 'failed', send: fail, next: '', left: 'one' },
])('$name: the box holds “$left”', async ({ send, next, left }) => {
  let box = 'one';
  const sending = sendText(
    box,
    (change) => {
      box = typeof change === 'string' ? change : change(box);
    },
    send,
  );
  // Nothing is awaited yet: the box is emptied within the call itself.
  expect(box).toBe('');
  box = next;
  // A failed send still rejects after its text was put back, which would end the test here.
  await sending.catch(() => {});
  expect(box).toBe(left);
});
