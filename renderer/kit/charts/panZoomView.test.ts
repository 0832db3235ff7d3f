/*
 * Checks what range a series shows when it opens and how a moved or zoomed range is held near it.
 * In `line(count)` each value equals its index, so bounds can be read straight as indices;
 * `placed` has places of its own and counts as dots.
 */
import { describe, expect, it } from 'vitest';
import { clampX, fitY, fullView, fullX, type PanZoomData } from './panZoomView';

const line = (count: number): PanZoomData => ({
  values: Array.from({ length: count }, (_, index) => index),
  key: 'line',
});
const placed: PanZoomData = { values: [100, -50, 20], xs: [10, 20, 30], dots: true, key: 'placed' };

// 5 points span 4, which is below 12, so half an index is added at each end; 101 points span 100
// and get none. Dots all at 0 have neither a width nor a place to take a share of, so only the
// floor of 1e-6 is left.
it.each([
  { name: 'a line, from edge to edge', data: line(101), expected: [0, 100] },
  { name: 'a few points, with room for their labels', data: line(5), expected: [-0.5, 4.5] },
  { name: 'one point, in the middle', data: line(1), expected: [-0.5, 0.5] },
  { name: 'nothing', data: line(0), expected: [-0.5, 0.5] },
  { name: 'a line that starts late', data: { ...line(90), xs: [9, 60, 98] }, expected: [9, 98] },
  { name: 'dots, which keep whole', data: placed, expected: [9.4, 30.6] }, // 3% of 20
  { name: 'dots at one place', data: { ...placed, xs: [0, 0, 0] }, expected: [-1e-6, 1e-6] },
])('the full width of $name', ({ data, expected }) => {
  // Nine digits, as the usual two would let a margin of 1e-6 pass for none.
  const [x0, x1] = fullX(data);
  expect(x0).toBeCloseTo(expected[0] ?? 0, 9);
  expect(x1).toBeCloseTo(expected[1] ?? 0, 9);
});

describe('the height', () => {
  it.each([
    { name: 'fits all that is seen', x0: 0, x1: 40, expected: [-62, 112] }, // 8% of 150
    { name: 'counts the values at the edges', x0: 20, x1: 30, expected: [-55.6, 25.6] }, // 8% of 70
    { name: 'is left open where nothing lies', x0: 11, x1: 19, expected: undefined },
  ])('$name', ({ x0, x1, expected }) => expect(fitY(placed, x0, x1)).toEqual(expected));

  // The margin is half the amount, 100 for -200; half of 0 is 0, so 1 steps in.
  it('leaves room for other amounts around a lone value', () => {
    expect(fitY({ values: [-200], key: 'one' }, 0, 0)).toEqual([-300, -100]);
    expect(fitY({ values: [0], key: 'one' }, 0, 0)).toEqual([-1, 1]);
  });

  it('holds for more values than a call takes arguments', () => {
    const { y0, y1 } = fullView(line(300_000));
    expect(y0).toBeCloseTo(-23_999.92); // 8% of 299,999
    expect(y1).toBeCloseTo(323_998.92);
  });
});

// The width is settled before the position: 50 to 51 is widened to 3 around 50.5, which gives 49
// to 52.
it.each([
  { name: 'a range inside stays', range: [10, 40], expected: [10, 40] },
  { name: 'no closer than 3 points, around the middle', range: [50, 51], expected: [49, 52] },
  { name: 'no further than 1.5 times the whole', range: [-200, 300], expected: [-25, 125] }, // 1.5 x 100 around 50
  { name: 'a fifth of the view stays over the data', range: [500, 510], expected: [98, 108] }, // 100 - 2
  { name: 'on the left too', range: [-500, -490], expected: [-8, 2] }, // 0 - 8
])('moving: $name', ({ range: [x0 = 0, x1 = 0], expected }) => expect(clampX(line(101), x0, x1)).toEqual(expected));
