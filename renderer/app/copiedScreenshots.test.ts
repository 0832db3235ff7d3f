/*
 * Checks the notice for saved copies in four cases: nothing to copy, all copied, some missing and
 * all missing. One missing screenshot is enough to turn `ok` to false, even when 18 others were
 * copied.
 */
import { expect, it } from 'vitest';
import { copiedScreenshots } from './copiedScreenshots';

it.each([
  { count: 0, missing: 0, ok: true, text: 'These trades have no screenshots.' },
  { count: 23, missing: 0, ok: true, text: 'Copied 23 screenshots to D:\\out.' },
  {
    count: 18,
    missing: 5,
    ok: false,
    text: 'Copied 18 screenshots to D:\\out. 5 screenshots are missing: see Settings → Screenshots.',
  },
  { count: 0, missing: 1, ok: false, text: 'Nothing was copied. 1 screenshot is missing: see Settings → Screenshots.' },
])('tells of $count copied and $missing missing screenshots', ({ count, missing, ok, text }) => {
  expect(copiedScreenshots({ status: 'saved', fileName: 'D:\\out', count, missing })).toEqual({ ok, text });
});
