/*
 * Runs searchSettings on the real table of sections, so a changed name or keyword there can change
 * what is expected here.
 */
import { expect, it } from 'vitest';
import { searchSettings } from './searchSettings';

// "trash" is found through a keyword. "permanently remove" stands in the description of Deleted,
// which isn't searched, so it finds nothing.
it.each([
  { query: '  ', expected: [] },
  {
    query: 'folder',
    expected: [
      'Import',
      'Import › Folders watched',
      'Sierra Chart study',
      'Sierra Chart study › Study folders',
      'MFE / MAE',
      'MFE / MAE › Sierra Chart Data folder',
      'Screenshots',
      'Screenshots › Screenshots folder',
      'Backup',
      'Backup › Backup folder',
    ],
  },
  { query: 'trash', expected: ['Deleted'] },
  { query: 'r value', expected: ['Risk', 'Risk › R-value'] },
  { query: 'permanently remove', expected: [] },
])('finds $expected.length places for "$query"', ({ query, expected }) => {
  const found = searchSettings(query).map(({ section, setting }) =>
    setting === undefined ? section.label : `${section.label} › ${setting}`,
  );
  // Compares the order too: a section comes before its settings.
  expect(found).toEqual(expected);
});
