/*
 * Checks that drags, edge resizes and arrow keys yield the expected layouts. The gesture tests
 * open a gesture on START, then feed layouts to its compactor, which reads only the active box's
 * place and size from them and recomputes the rest from the start. A resize also needs step()
 * before each compaction that should count.
 */
import type { LayoutItem } from 'react-grid-layout';
import { describe, expect, it } from 'vitest';
import { createGestures } from './gestures';
import { movedByKey, resizedByKey } from './keyMoves';

const START: LayoutItem[] = [
  { i: 'calendar', x: 0, y: 0, w: 18, h: 98 },
  { i: 'heatmap', x: 18, y: 0, w: 30, h: 98 },
  { i: 'yearly', x: 0, y: 98, w: 48, h: 68 },
  { i: 'daily', x: 0, y: 166, w: 24, h: 83 },
];
const places = (layout: readonly LayoutItem[] | null) => layout?.map(({ i, x, y, w, h }) => `${i} ${x},${y} ${w}x${h}`);
const at = (layout: readonly LayoutItem[], id: string, change: Partial<LayoutItem>) =>
  layout.map((item) => (item.i === id ? { ...item, ...change } : item));

it('leaves everything as it was when a box is dragged away and back', () => {
  const { compactor, begin } = createGestures();
  begin('move', START, 'yearly');
  const away = compactor.compact(at(START, 'yearly', { y: 0 }), 48);
  expect(places(away)).not.toEqual(places(START));
  // Feeding in the changed layout is deliberate: its other boxes are ignored, so the old order
  // returns.
  expect(places(compactor.compact(at(away, 'yearly', { y: 98 }), 48))).toEqual(places(START));
});

it('moves down what a wider box covers, and brings it back', () => {
  const { compactor, begin, step } = createGestures();
  begin('resize', START, 'calendar');
  step();
  const wider = compactor.compact(at(START, 'calendar', { w: 24 }), 48);
  // Columns 0 to 24 now cover the heatmap's start at 18, so it drops to row 98, just under the
  // calendar.
  expect(places(wider)?.slice(0, 2)).toEqual(['calendar 0,0 24x98', 'heatmap 18,98 30x98']);
  // Let go at once: the kit has drawn nothing of it yet.
  expect(places(compactor.compact(START, 48))).toEqual(places(wider));
  // Without this call the compactor would hand back the wider layout again and ignore the new
  // width.
  step();
  expect(places(compactor.compact(at(wider, 'calendar', { w: 18 }), 48))).toEqual(places(START));
});

it('keeps a box in its column while it moves straight down beside a line', () => {
  const item = { i: 'moved', x: 12, y: 0, w: 10, h: 40 };
  const layout = [item, { i: 'other', x: 12, y: 40, w: 11, h: 40 }];
  const { constrainPosition } = createGestures().snapToNeighbours(() => layout, 1);
  const context = { cols: 48, maxRows: 999, containerWidth: 1428, containerHeight: 0, rowHeight: 4, layout };
  const place = (x: number) => constrainPosition?.(item, x, 20, { ...context, margin: [12, 0] });
  // Snapping would pull the right side from 22 to the line at 23 and shift the box to 13; an
  // unchanged column skips it.
  expect(place(12)).toEqual({ x: 12, y: 20 });
  expect(place(14)).toEqual({ x: 13, y: 20 });
});

describe('the arrow keys', () => {
  it.each([
    { name: 'right to the next line', id: 'daily', arrow: 'ArrowRight', expected: 'daily 18,166 24x83' },
    { name: 'up to where it really lands', id: 'yearly', arrow: 'ArrowUp', expected: 'yearly 0,0 48x68' },
    { name: 'down below the next box', id: 'yearly', arrow: 'ArrowDown', expected: 'yearly 0,181 48x68' },
  ] as const)('move a box $name', ({ id, arrow, expected }) => {
    // Going down, yearly ends at 98 + 83 = 181, because daily closes up to row 98 first.
    expect(places(movedByKey(START, id, arrow))).toContain(expected);
  });

  it('change nothing at the end of the way', () => {
    expect(movedByKey(START, 'calendar', 'ArrowUp')).toBeNull();
    expect(movedByKey(START, 'daily', 'ArrowLeft')).toBeNull();
    // Equal limits clamp the wanted 72 rows back to 68, and an unchanged size gives null.
    expect(resizedByKey(at(START, 'yearly', { minH: 68, maxH: 68 }), 'yearly', 'ArrowDown')).toBeNull();
  });

  it('resize a box, stopping at the line of a neighbour', () => {
    const uneven = at(START, 'calendar', { h: 96 });
    // A press would take the bottom from 96 to 100, but the heatmap's end at 98 lies on the way.
    expect(places(resizedByKey(uneven, 'calendar', 'ArrowDown'))).toContain('calendar 0,0 18x98');
    expect(places(resizedByKey(START, 'daily', 'ArrowRight'))).toContain('daily 0,166 25x83');
  });
});
