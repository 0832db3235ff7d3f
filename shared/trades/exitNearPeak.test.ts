import { expect, it } from 'vitest';
import { exitNearPeak } from './exitNearPeak';

it.each([
  [20, 2, true], // 2 of 22 ticks
  [5, 1.5, false],
  [-10, 0.5, true], // a tick or less is always near
])('%d ticks made, %d left: %s', (exitTicks, after, near) => expect(exitNearPeak(exitTicks, after)).toBe(near));
