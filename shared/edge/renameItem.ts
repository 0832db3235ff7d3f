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
  return {
    ...prefs,
    planChoices: prefs.planChoices.map(rename),
    customCombos: prefs.customCombos.map((parts) => parts.map(rename)),
  };
}

/** What a simulation takes only or leaves out, with the item's new name. */
export function renameInRules(rules: GroupRules, renamed: Renamed): GroupRules {
  return Object.fromEntries(
    Object.entries(rules).map(([dimension, keys]) => [
      dimension,
      keys.map((key) => renamedKey({ dimension, key }, renamed)),
    ]),
  );
}

function renamedKey({ dimension, key }: GroupRef, { dimension: list, from, to }: Renamed): string {
  if (dimension === list) return key === from ? to : key;
  if (!isCombo(dimension)) return key;
  const parts = dimension.slice(COMBO_PREFIX.length).split('+');
  const place = parts.indexOf(list);
  const keys = waysToCut(key.split(KEY_SEPARATOR), parts.length).find((way) => way[place] === from);
  return keys ? keys.with(place, to).join(KEY_SEPARATOR) : key;
}
