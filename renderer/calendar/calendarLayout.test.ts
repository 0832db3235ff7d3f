/*
 * Checks that normalize turns unusable stored data into a fresh layout and mends a damaged one
 * field by field.
 */
import { expect, it } from 'vitest';
import { CALENDAR_LAYOUT } from './calendarLayout';

/**
 * Both work apart from their object, because normalize refers to CALENDAR_LAYOUT by name and not
 * through this.
 */
const { normalize, fresh } = CALENDAR_LAYOUT;

it.each([{ version: 3, hiddenFigures: ['trades'] }, 7, null, 'text'])('begins anew from %j', (stored) =>
  expect(normalize(stored)).toEqual(fresh()),
);

it('mends what is damaged and keeps the rest', () => {
  const layout = normalize({
    version: 4,
    boxes: [
      { id: 'figures', x: 40, y: -3, w: 12, h: 1000, hidden: 'true' },
      { id: 'calendar', x: 5, y: 0, w: 60, h: 10, hidden: false },
      { id: 'calendar', x: 0, y: 0, w: 20, h: 100, hidden: false },
      { id: 'clock', x: 0, y: 0, w: 20, h: 100 },
    ],
    hiddenFigures: ['bestDay', 'unknown', 3, 'trades', 'bestDay'],
  });
  // The first calendar entry wins: its width of 60 is cut to 48 and its height of 10 raised to 80.
  // The figures move from 40 to 36, since 36 + 12 = 48.
  expect(layout).toEqual({
    version: 4,
    boxes: [
      { id: 'calendar', x: 0, y: 0, w: 48, h: 80, hidden: false },
      { id: 'figures', x: 36, y: 0, w: 12, h: 1000, hidden: false },
      ...fresh().boxes.slice(2),
    ],
    hiddenFigures: ['bestDay', 'trades'],
  });
});
