import type { Account } from '../../../shared/accounts/accounts';
import { PROP_PRESETS } from '../../../shared/prop/firmPresets';
import { DEFAULT_PRESET_RULES } from '../../../shared/prop/presetRules';
import { MAX_PROP_PRESETS, type PropPreset } from '../../../shared/prop/propPresets';
import { MAX_FIRM_NAME } from '../../../shared/prop/propRules';
import { axisMoney } from '../../journal/figures/axisMoney';
import { ownPresetOf } from './refill';

/** Why no preset can be added. */
export const NO_ROOM = `There is room for ${MAX_PROP_PRESETS} presets`;

export function newPreset(id: string, presets: readonly PropPreset[]): PropPreset {
  return { id, name: `Preset ${presets.length + 1}`, rules: DEFAULT_PRESET_RULES };
}

/** The name is still the one that a new preset begins with. */
export function isProposedName(name: string): boolean {
  return /^Preset \d+$/.test(name);
}

/** Its name becomes an account's firm and must fit there. */
export function copyOfPreset(id: string, { name, rules }: PropPreset): PropPreset {
  const mark = ' (copy)';
  return { id, name: name.slice(0, MAX_FIRM_NAME - mark.length) + mark, rules };
}

/**
 * The accounts filled from a preset, with the new name in place of `before`: it ties them to the preset. Null while there
 * is no name, or that of another firm.
 */
export function followRename(
  { id, name }: PropPreset,
  before: string,
  presets: readonly PropPreset[],
  accounts: readonly Account[],
): Account[] | null {
  const others = presets.filter((other) => other.id !== id).map((other) => other.name);
  if (name.trim() === '' || [...others, ...PROP_PRESETS.map(({ firm }) => firm)].includes(name)) return null;
  const old = presets.map((preset) => (preset.id === id ? { ...preset, name: before } : preset));
  return accounts.flatMap((account) => {
    const { prop } = account;
    return prop && ownPresetOf(prop, old)?.id === id ? [{ ...account, prop: { ...prop, firm: name } }] : [];
  });
}

/** "$50,000 · $2,000 EOD" */
export function presetFacts({ rules: { size, drawdown, drawdownMode } }: PropPreset): string {
  return `${axisMoney(size)} · ${axisMoney(drawdown)} ${drawdownMode === 'eod' ? 'EOD' : drawdownMode}`;
}
