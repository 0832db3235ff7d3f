import type { GroupRules } from '../../edge/groupRules';
import type { SimulatorSettings } from './simulatorSettings';

/** Only trades of these groups, or none of them. */
export type ChoiceList = 'keep' | 'skip';

/** Sets or clears the choice of a group; it is never both taken and skipped. */
export function toggleGroup(
  settings: Pick<SimulatorSettings, ChoiceList>,
  list: ChoiceList,
  dimension: string,
  key: string,
): Pick<SimulatorSettings, ChoiceList> {
  const isChosen = settings[list][dimension]?.includes(key) ?? false;
  const cleared = {
    keep: without(settings.keep, dimension, key),
    skip: without(settings.skip, dimension, key),
  };
  if (isChosen) return cleared;
  return { ...cleared, [list]: { ...settings[list], [dimension]: [...(settings[list][dimension] ?? []), key] } };
}

function without(rules: GroupRules, dimension: string, key: string): GroupRules {
  return Object.fromEntries(
    Object.entries(rules)
      .map(([id, keys]): [string, readonly string[]] => [
        id,
        id === dimension ? keys.filter((other) => other !== key) : keys,
      ])
      .filter(([, keys]) => keys.length > 0),
  );
}
