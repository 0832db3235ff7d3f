/*
 * Follows boxes from their stored places through the sizes that content forces to the layout on
 * the screen, and back into what is stored. The cases keep the two apart: growth forced by content
 * may show and push others, yet a change elsewhere must not write it into the stored size. Lining
 * up is the exception, where needed heights do enter the result. The last test covers when a
 * measurement counts.
 */
import { describe, expect, it } from 'vitest';
import type { GridBox } from './gridBox';
import type { GridPane } from './gridPane';
import { areMeasured, type BoxNeeds, layoutItems, placeOf, pushedApart } from './layoutItems';
import { alignedBoxes, changedBoxes, isSamePlace } from './storedBoxes';
import { canMoveTopBorder } from './topBorder';

const WIDTH = 1428; // 48 columns of 18 pixels and 47 gaps
const minSize = { w: 7, h: 30 };
const CONTENT: GridPane = { title: 'Box', minSize, height: 'content' };

const box = (id: string, x: number, y: number, w: number, h: number): GridBox => ({ id, x, y, w, h, hidden: false });
const place = ({ id, x, y, w, h }: GridBox) => `${id} ${x},${y} ${w}x${h}`;
/** Content that needs so many rows, and a table of so many columns. */
const need = (rows: number, columns = 0) => ({ height: rows * 4 - 12, width: columns * 30 - 12, measuredAt: 0 });

function itemsOf(boxes: readonly GridBox[], needs: BoxNeeds, panes: Record<string, GridPane> = {}) {
  return layoutItems(boxes, { ...Object.fromEntries(boxes.map(({ id }) => [id, CONTENT])), ...panes }, needs, WIDTH);
}

describe('a size that only the content forces', () => {
  const boxes = [box('figures', 0, 0, 12, 160), box('calendar', 12, 0, 36, 160), box('year', 0, 160, 48, 72)];
  const shown = pushedApart(itemsOf(boxes, new Map([['figures', need(178)]])));

  it('shows, and pushes down what is below', () => {
    expect(shown.map(({ i, y, h }) => `${i} ${y}+${h}`)).toEqual(['figures 0+178', 'calendar 0+160', 'year 178+72']);
    // Compacting a layout that is already compact must move nothing.
    expect(isSamePlace(shown, pushedApart(shown))).toBe(true);
  });

  it('isn’t stored with a change of another box', () => {
    const after = shown.map((item) => (item.i === 'calendar' ? { ...item, h: 170 } : item));
    // Figures keeps its stored 160 rows although it shows 178, while year takes the row at which
    // it is shown.
    expect(changedBoxes(boxes, shown, after).map(place)).toEqual([
      'figures 0,0 12x160',
      'calendar 12,0 36x170',
      'year 0,178 48x72',
    ]);
  });

  it('moves a box left when its table runs past the last column', () => {
    const wide = [box('table', 30, 0, 12, 40)];
    const items = itemsOf(wide, new Map([['table', need(0, 20)]]), { table: { title: 'Table', minSize } });
    // The table needs 20 columns but only 18 remain from column 30, so x drops to 48 - 20 = 28.
    expect(items.map(({ x, w, h }) => [x, w, h])).toEqual([[28, 20, 40]]);
    expect(changedBoxes(wide, items, items).map(place)).toEqual(['table 30,0 12x40']);
  });
});

it('lets the border of a box be moved that another one’s content has pushed down', () => {
  // Box a grows from 40 to 50 rows, so c shows at row 50 and not at its stored 40.
  const items = itemsOf([box('a', 0, 0, 24, 40), box('c', 0, 40, 48, 40)], new Map([['a', need(50)]]));
  expect(canMoveTopBorder(pushedApart(items), 'c')).toBe(true);
});

describe('alignedBoxes', () => {
  it('makes the neighbours as high as the one that needs most', () => {
    const boxes = [
      ...['a', 'b', 'c', 'd'].map((id, column) => box(id, column * 12, 0, 12, 70)),
      box('balance', 0, 70, 32, 121),
      box('execution', 32, 70, 16, 59),
      box('streaks', 32, 129, 16, 62),
    ];
    // Box d needs 76 rows, so its three neighbours grow from 70 as well. Everything below moves
    // down by 6 and keeps its height.
    expect(alignedBoxes(boxes, itemsOf(boxes, new Map([['d', need(76)]]))).map(place)).toEqual([
      'a 0,0 12x76',
      'b 12,0 12x76',
      'c 24,0 12x76',
      'd 36,0 12x76',
      'balance 0,76 32x121',
      'execution 32,76 16x59',
      'streaks 32,135 16x62',
    ]);
  });

  it('closes empty rows and ends the columns of a band on one line', () => {
    const boxes = [box('p', 0, 0, 24, 50), box('q', 24, 0, 24, 40), box('r', 24, 40, 24, 20), box('s', 0, 70, 48, 30)];
    // The small minimum matters: the usual 30 rows would stretch r, which has only 20.
    const panes = Object.fromEntries(boxes.map(({ id }) => [id, { title: id, minSize: { w: 1, h: 1 } }]));
    // Boxes q and r together end at row 60, so p grows from 50 to meet them, and s moves up from
    // 70 to close the gap.
    expect(alignedBoxes(boxes, itemsOf(boxes, new Map(), panes)).map(place)).toEqual([
      'p 0,0 24x60',
      'q 24,0 24x40',
      'r 24,40 24x20',
      's 0,60 48x30',
    ]);
  });

  it('leaves a table beside its neighbour that would need columns of it', () => {
    const boxes = [box('left', 0, 0, 17, 50), box('table', 19, 0, 29, 50)];
    const items = itemsOf(boxes, new Map([['table', need(40, 33)]]));
    // The table asks for 33 columns, but only 17 to 48 are free, so it shows 31 wide from column
    // 17. The stored place stays at 19 with 29 columns.
    expect(items.map(({ x, w }) => [x, w])).toEqual([
      [0, 17],
      [17, 31],
    ]);
    expect(alignedBoxes(boxes, items).map(place)).toEqual(['left 0,0 17x50', 'table 19,0 29x50']);
  });
});

it('counts a box as measured only at the width that it has now', () => {
  const panes = { calendar: CONTENT };
  const measuredAt = (columns: number): BoxNeeds => {
    const { width } = placeOf({ x: 0, y: 0, w: columns, h: 98 }, WIDTH);
    return new Map([['calendar', { ...need(98), measuredAt: width }]]);
  };
  const items = layoutItems([box('calendar', 0, 0, 18, 98)], panes, measuredAt(18), WIDTH);
  // The height is known in both calls; only the width differs, as 14 columns measure 408 pixels
  // and 18 measure 528.
  expect(areMeasured(items, panes, measuredAt(14), WIDTH)).toBe(false);
  expect(areMeasured(items, panes, measuredAt(18), WIDTH)).toBe(true);
});
