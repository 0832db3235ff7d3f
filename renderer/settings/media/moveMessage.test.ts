import { expect, it } from 'vitest';
import type { MediaState } from '../../../shared/settings/media';
import { moveMessage } from './moveMessage';

const unattached = { files: 0, bytes: 0 };
const state: MediaState = {
  folder: '/s',
  isDefault: true,
  found: true,
  files: 0,
  bytes: 0,
  missing: 0,
  unattached,
  others: [],
};

it('says that nothing was moved when the old folder was gone', () => {
  expect(moveMessage({ ok: true, state, moved: 0 }, false)).toMatchObject({ failed: true });
  expect(moveMessage({ ok: true, state, moved: 0 }, true)).toMatchObject({ failed: false });
  // The drive came back between the look and the move.
  expect(moveMessage({ ok: true, state, moved: 3 }, false).text).toMatch('Moved 3 screenshots.');
});
