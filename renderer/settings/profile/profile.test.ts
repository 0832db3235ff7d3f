/*
 * Checks how names are shortened to initials and which stored values pass as a profile.
 */
import { expect, it } from 'vitest';
import { initialsOf, isProfile } from './profile';

// Spaces alone give nothing, and a double space doesn't count as a word. The script 𝒜 takes two
// UTF-16 units and must come out whole.
it.each([
  ['', ''],
  ['  ', ''],
  [' jo ', 'J'],
  ['Day trader', 'DT'],
  ['anna maria  berg', 'AB'],
  ['𝒜da Lovelace', '𝒜L'],
])('shortens "%s" to "%s"', (name, initials) => expect(initialsOf(name)).toBe(initials));

// A name of 61 letters is one too long, and an absent image isn't the same as null.
it.each([
  { profile: { name: 'Jo', image: null }, valid: true },
  { profile: { name: 'Jo', image: 'data:image/jpeg;base64,AA' }, valid: true },
  { profile: { name: 'Jo', image: 'https://example.com/jo.jpg' }, valid: false },
  { profile: { name: 'Jo', image: `data:image/png;base64,${'A'.repeat(500_000)}` }, valid: false },
  { profile: { name: 'J'.repeat(61), image: null }, valid: false },
  { profile: { name: 'Jo' }, valid: false },
])('judges a stored profile ($valid)', ({ profile, valid }) => expect(isProfile(profile)).toBe(valid));
