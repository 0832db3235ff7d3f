import { COMBO_PREFIX, isCombo, waysToCut } from './combineDimensions';
import { KEY_SEPARATOR } from './dimension';
import type { GroupRules } from './groupRules';
import type { GroupRef } from './plan/choices';
import type { InsightsPrefs } from './plan/insightsPrefs';

/** An item of a tag list under its new name. Groups are kept by the names of their items. */
export type Renamed = { dimension: string; from: string; to: string };

/** The trader's choices on Insights, with the item's new name. */
export function renameInPrefs(prefs: InsightsPrefs, renamed: Renamed): InsightsPrefs {
  const rename = <Ref extends GroupRef>(ref: Ref): Ref => ({ ...ref, key: renamedKey(ref, renamed) });
  const isKept = (ref: GroupRef) => !isOfEarlierItem(ref, renamed);
  return {
    ...prefs,
    planChoices: prefs.planChoices.filter(isKept).map(rename),
    customCombos: prefs.customCombos.filter((parts) => parts.every(isKept)).map((parts) => parts.map(rename)),
  };
}

/** What a simulation takes only or leaves out, with the item's new name. */
export function renameInRules(rules: GroupRules, renamed: Renamed): GroupRules {
  return Object.fromEntries(
    Object.entries(rules).map(([dimension, keys]) => [
      dimension,
      keys
        .filter((key) => !isOfEarlierItem({ dimension, key }, renamed))
        .map((key) => renamedKey({ dimension, key }, renamed)),
    ]),
  );
}

/** What was chosen for a deleted item that bore the new name mustn't count for the renamed one. */
function isOfEarlierItem(group: GroupRef, { dimension, to }: Renamed): boolean {
  return findItem(group, dimension, to) !== null;
}

function renamedKey(group: GroupRef, { dimension, from, to }: Renamed): string {
  const found = findItem(group, dimension, from);
  return found ? found.keys.with(found.place, to).join(KEY_SEPARATOR) : group.key;
}

/** The keys that the group's own is made of, and the item's place among them; null when the group isn't one of its. */
function findItem({ dimension, key }: GroupRef, list: string, name: string): { keys: string[]; place: number } | null {
  const parts = isCombo(dimension) ? dimension.slice(COMBO_PREFIX.length).split('+') : [dimension];
  const place = parts.indexOf(list);
  const keys = waysToCut(key.split(KEY_SEPARATOR), parts.length).find((way) => way[place] === name);
  return keys ? { keys, place } : null;
}
