/*
 * Checks that stored preferences of older shape are completed with defaults, and that wrong values
 * are refused instead of repaired.
 */
import { expect, it } from 'vitest';
import { DEFAULT_REPORT, isReportPrefs, upgradeReportPrefs } from './reportPrefs';

const { hide } = DEFAULT_REPORT;

it.each([
  {
    name: 'a record from before order and parts existed',
    stored: { theme: 'dark' },
    read: { ...DEFAULT_REPORT, theme: 'dark' },
  },
  {
    name: 'a part that is new',
    stored: { hide: { risk: true } },
    read: { ...DEFAULT_REPORT, hide: { ...hide, risk: true } },
  },
  { name: 'a hidden part that is a text', stored: { hide: { risk: 'yes' } }, read: null },
  { name: 'an unknown theme', stored: { theme: 'sepia' }, read: null },
  { name: 'a text', stored: 'dark', read: null },
])('reads $name', ({ stored, read }) => {
  const upgraded = upgradeReportPrefs(stored);
  // The guard runs on the upgraded value, since a partial record would fail it; null stands for
  // refused.
  expect(isReportPrefs(upgraded) ? upgraded : null).toEqual(read);
});
