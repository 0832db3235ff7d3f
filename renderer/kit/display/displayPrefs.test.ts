/*
 * Runs stored records through `upgradeDisplayPrefs` and then `isDisplayPrefs`, the order in which
 * a record from an earlier state becomes usable. The upgrade fills gaps but repairs nothing, so a
 * bad value has to reach the check and fail there.
 */
import { expect, it } from 'vitest';
import { DEFAULT_DISPLAY, isDisplayPrefs, upgradeDisplayPrefs } from './displayPrefs';

/**
 * Both choices differ from the defaults, so an upgrade that wrote defaults over them would be
 * noticed.
 */
const { typeface: _, accent: __, ...older } = { ...DEFAULT_DISPLAY, density: 'roomy', weekStart: 'sunday' };

it.each([
  { name: 'a record from before the typefaces keeps its choices', stored: older, valid: true },
  { name: 'a field that is no longer known does no harm', stored: { ...DEFAULT_DISPLAY, old: 1 }, valid: true },
  { name: 'the largest font', stored: { ...DEFAULT_DISPLAY, fontStep: 4 }, valid: true },
  { name: 'a font step beyond the scale', stored: { ...DEFAULT_DISPLAY, fontStep: 5 }, valid: false },
  { name: 'half a font step', stored: { ...DEFAULT_DISPLAY, fontStep: 0.5 }, valid: false },
  { name: 'an unknown density', stored: { ...DEFAULT_DISPLAY, density: 'wide' }, valid: false },
  { name: 'no record', stored: null, valid: false },
])('$name', ({ stored, valid }) => {
  const upgraded = upgradeDisplayPrefs(stored);
  expect(isDisplayPrefs(upgraded)).toBe(valid);
  // `stored` is spread last, so its own values must win, the unknown field included.
  if (valid) expect(upgraded).toMatchObject({ ...DEFAULT_DISPLAY, ...stored });
});
