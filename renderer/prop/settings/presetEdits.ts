import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { MAX_PROP_PRESETS, type PropPreset } from '../../../shared/prop/propPresets';
import { MAX_FIRM_NAME } from '../../../shared/prop/propRules';
import { axisMoney } from '../../journal/figures/axisMoney';

/** Why no preset can be added. */
export const NO_ROOM = `There is room for ${MAX_PROP_PRESETS} presets`;

export function newPreset(id: string, presets: readonly PropPreset[]): PropPreset {
  return { id, name: `Preset ${presets.length + 1}`, rules: DEFAULT_PRESET_RULES };
}

/** Its name becomes an account's firm and must fit there. */
export function copyOfPreset(id: string, { name, rules }: PropPreset): PropPreset {
  const mark = ' (copy)';
  return { id, name: name.slice(0, MAX_FIRM_NAME - mark.length) + mark, rules };
}

/** "$50,000 · $2,000 EOD" */
export function presetFacts({ rules: { size, drawdown, drawdownMode } }: PropPreset): string {
  return `${axisMoney(size)} · ${axisMoney(drawdown)} ${drawdownMode === 'eod' ? 'EOD' : drawdownMode}`;
}
