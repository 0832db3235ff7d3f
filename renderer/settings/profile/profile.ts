/*
 * Defines the profile, keeps it under a preference key and derives initials from its name.
 * isProfile goes along to usePersistentState as the check for stored values, so it has to accept
 * whatever the settings card can save.
 */
import { isRecord, isText } from '../../../shared/values/checks';
import { usePersistentState } from '../../kit/preferences/preferences';

/** Who trades: a name and a picture for the page menu. */
export type Profile = { name: string; image: string | null };

export const MAX_PROFILE_NAME = 60;
const MAX_IMAGE_LENGTH = 500_000;
const NOBODY: Profile = { name: '', image: null };

export function useProfile() {
  return usePersistentState('ui.profile', NOBODY, isProfile);
}

export function isProfile(value: unknown): value is Profile {
  return isRecord(value) && isText(value.name, MAX_PROFILE_NAME) && (value.image === null || isPicture(value.image));
}

/** First letters of the first and the last word. */
export function initialsOf(name: string): string {
  // Splitting an empty name gives one empty word, which the filter drops.
  const words = name.trim().split(/\s+/).filter(Boolean);
  // Words in between are skipped, so "anna maria berg" gives AB. A single word gives one letter,
  // not the same one twice.
  const ends = words.length > 1 ? [words[0], words.at(-1)] : words;
  // Spreading a word splits it by code points, so a letter made of two UTF-16 units isn't cut in
  // half.
  return ends
    .map((word = '') => [...word][0] ?? '')
    .join('')
    .toUpperCase();
}

/**
 * The picture has to be held in the value itself: a web address is refused.
 */
function isPicture(value: unknown): boolean {
  return isText(value, MAX_IMAGE_LENGTH - 1) && value.startsWith('data:image/');
}
