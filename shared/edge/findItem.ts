import { COMBO_PREFIX, isCombo, waysToCut } from './combineDimensions';
import { KEY_SEPARATOR } from './dimension';
import type { GroupRef } from './plan/choices';

/** The keys that the group's own is made of, and the item's place among them; null when the group isn't one of its. */
export function findItem(
  { dimension, key }: GroupRef,
  list: string,
  name: string,
): { keys: string[]; place: number } | null {
  const parts = isCombo(dimension) ? dimension.slice(COMBO_PREFIX.length).split('+') : [dimension];
  const place = parts.indexOf(list);
  const keys = waysToCut(key.split(KEY_SEPARATOR), parts.length).find((way) => way[place] === name);
  return keys ? { keys, place } : null;
}
