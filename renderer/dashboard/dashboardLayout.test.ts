/*
 * Checks how a stored layout is brought back into use: missing panes, damaged entries and another
 * version. Each case starts from the fresh layout and changes parts of it.
 */
import { expect, it } from 'vitest';
import { DASHBOARD_LAYOUT } from './dashboardLayout';

const fresh = DASHBOARD_LAYOUT.fresh();
const boxOf = (layout: typeof fresh, id: string) => layout.grid.find((box) => box.id === id);

it('puts panes that were not stored below all others, in their usual arrangement', () => {
  // With every stored box at 0 and 500 high, the stored panes end at 500. Storing them in reverse
  // shows that their stored order doesn't matter.
  const grid = fresh.grid.filter(({ id }) => id !== 'mae' && id !== 'notes').map((box) => ({ ...box, y: 0, h: 500 }));
  const layout = DASHBOARD_LAYOUT.normalize({ ...fresh, grid: grid.reverse() });
  expect(layout.grid.map(({ id }) => id)).toEqual(fresh.grid.map(({ id }) => id));
  // The usual `y` of 706 is added to that bottom, which gives 1206.
  expect(boxOf(layout, 'mae')).toMatchObject({ x: 24, y: 500 + 706 });
  expect(boxOf(layout, 'notes')).toMatchObject({ x: 0, y: 500 + 955 });
});

it('keeps what is sound of a damaged layout, and nothing of an older one', () => {
  const stored = {
    ...fresh,
    cards: [{ id: 'sharpe', state: 'hidden' }, { id: 'sharpe' }, { id: 'unknown' }],
    grid: [null, { id: 'balance', x: 40, w: 3 }, { id: 'balance', x: 0 }],
    summaryHidden: ['streaks', 'keys', 'keys', 'other'],
  };
  const layout = DASHBOARD_LAYOUT.normalize(stored);
  // The width grows from 3 to 14 and the box moves left from 40 to 34, so it ends at column 48.
  expect(boxOf(layout, 'balance')).toMatchObject({ x: 34, w: 14 });
  expect(layout.cards).toHaveLength(33);
  expect(layout.cards[0]).toEqual({ id: 'sharpe', state: 'hidden' });
  expect(layout.summaryHidden).toEqual(['keys', 'streaks']);
  expect(DASHBOARD_LAYOUT.normalize({ ...stored, version: 2 })).toEqual(fresh);
});
