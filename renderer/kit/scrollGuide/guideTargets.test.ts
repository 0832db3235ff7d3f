import { expect, it } from 'vitest';
import { currentTargets, shortName } from './guideTargets';

// Two rows of boxes with a gap of 12 between them; the line lies 35 below the top of a view 100 high.
const ROWS = [
  { name: 'a', top: 0, bottom: 88 },
  { name: 'b', top: 0, bottom: 88 },
  { name: 'c', top: 100, bottom: 188 },
  { name: 'd', top: 100, bottom: 188 },
];

it.each([
  { name: 'a whole row under the line', top: 10, atEnd: false, expected: ['a', 'b'] },
  { name: 'the last box above a gap', top: 57, atEnd: false, expected: ['b'] },
  { name: 'the first box while the line is above all', top: -50, atEnd: false, expected: ['a'] },
  { name: 'the last row at the end of the page', top: 10, atEnd: true, expected: ['c', 'd'] },
])('reads $name', ({ top, atEnd, expected }) => {
  expect(currentTargets(ROWS, { top, height: 100, atEnd }).map(({ name }) => name)).toEqual(expected);
});

it('shortens names by their brackets', () => {
  expect(['Hour × weekday ($)', 'Win rate (10-day rolling) now', '(R)'].map(shortName)).toEqual([
    'Hour × weekday',
    'Win rate now',
    '(R)',
  ]);
});
