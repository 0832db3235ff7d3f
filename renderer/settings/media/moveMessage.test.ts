/*
 * Runs moveMessage through the outcomes of a successful move and compares both the text and the
 * failed flag. The cases differ in whether the old folder was found, how many files moved, how
 * many are missing afterwards and whether some were left behind. A refused move, with ok false,
 * isn't among them.
 */
import { expect, it } from 'vitest';
import type { MediaState } from '../../../shared/settings/media';
import { moveMessage } from './moveMessage';

const unattached = { files: 0, bytes: 0 };
/**
 * moveMessage reads only missing from the state, and each case sets that itself. The other fields
 * are there to satisfy the type.
 */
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

/**
 * With 0 files left behind, the folder named here never reaches the text.
 */
const none = { files: 0, folder: 'C:\\old' };
const gone = "The old screenshots folder can't be found, so its screenshots were not moved.";
const all = 'Every one is still attached to its trade or session.';
// The second and third cases have wasFound false and still succeed, because a missing count of 0
// is judged before wasFound. In the first, 3 are missing and none moved, so the move counts as
// failed.
it.each([
  { name: 'the old folder was gone', wasFound: false, moved: 0, missing: 3, says: { text: gone, failed: true } },
  {
    name: 'the drive came back between the look and the move',
    wasFound: false,
    moved: 3,
    missing: 0,
    says: { text: `Moved 3 screenshots. ${all}`, failed: false },
  },
  {
    name: 'the new place has what the old one lacked',
    wasFound: false,
    moved: 0,
    missing: 0,
    says: { text: `Moved 0 screenshots. ${all}`, failed: false },
  },
  {
    name: 'some were missing before',
    wasFound: true,
    moved: 1,
    missing: 2,
    says: { text: 'Moved 1 screenshot.', failed: false },
  },
  {
    name: 'one can’t be read',
    wasFound: true,
    moved: 2,
    missing: 1,
    left: { ...none, files: 1 },
    says: { text: "Moved 2 screenshots. 1 screenshot couldn't be read and is still in C:\\old.", failed: true },
  },
])('tells of a move when $name', ({ wasFound, moved, missing, left = none, says }) => {
  expect(moveMessage({ ok: true, state: { ...state, missing }, moved, left }, wasFound)).toEqual(says);
});
