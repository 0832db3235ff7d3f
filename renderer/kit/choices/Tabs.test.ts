/*
 * Runs `tabAfterKey` over a strip of three tabs: the arrows wrap at both ends, and a key that
 * doesn't move gives undefined.
 */
import { expect, it } from 'vitest';
import { tabAfterKey } from './Tabs';

it.each([
  { key: 'ArrowRight', from: 2, to: 0 },
  { key: 'ArrowLeft', from: 0, to: 2 },
  { key: 'ArrowLeft', from: 2, to: 1 },
  { key: 'Home', from: 1, to: 0 },
  { key: 'End', from: 0, to: 2 },
  { key: 'ArrowDown', from: 1, to: undefined },
])('$key from tab $from leads to $to', ({ key, from, to }) => expect(tabAfterKey(key, from, 3)).toBe(to));
