/*
 * Carries a changed item name over into the stored Insights preferences and simulator settings,
 * which refer to items by name. It finds the item in the groups before and after the edit, stops
 * if nothing was renamed, and otherwise reads, rewrites and stores both records.
 */
import { DEFAULT_PREFS, INSIGHTS_KEY, isPrefs, upgradePrefs } from '../../../shared/edge/plan/insightsPrefs';
import { renameInPrefs, renameInRules } from '../../../shared/edge/renameItem';
import { tagDimensionId } from '../../../shared/edge/tagDimensions';
import {
  DEFAULTS,
  isSettings,
  SETTINGS_KEY,
  upgradeSettings,
} from '../../../shared/simulator/settings/simulatorSettings';
import type { TagGroup } from '../../../shared/trades/tags';
import { readPersistentState, writePersistentState } from '../../kit/preferences/preferences';

/** What the trader built on an item, on Insights and in the simulator, goes along with its new name. */
export function followRename(tagId: number, before: readonly TagGroup[], after: readonly TagGroup[]): void {
  // Runs the same search over both lists of groups; either result is undefined when the id is not
  // in that list.
  const [old, now] = [before, after].map((groups) => groups.flatMap(({ tags }) => tags).find(({ id }) => id === tagId));
  if (!old || !now || old.name === now.name) return;
  // Two groups may hold items of equal name, so the group's dimension goes along with the names.
  const renamed = { dimension: tagDimensionId(now.groupId), from: old.name, to: now.name };

  const prefs = readPersistentState(INSIGHTS_KEY, DEFAULT_PREFS, isPrefs, upgradePrefs);
  writePersistentState(INSIGHTS_KEY, renameInPrefs(prefs, renamed));
  const settings = readPersistentState(SETTINGS_KEY, DEFAULTS, isSettings, upgradeSettings);
  const { keep, skip } = settings;
  writePersistentState(SETTINGS_KEY, {
    ...settings,
    keep: renameInRules(keep, renamed),
    skip: renameInRules(skip, renamed),
  });
}
