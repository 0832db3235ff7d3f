import { APEX, customRules, type FirmPreset, type FirmSize, PROP_PRESETS } from '../../../shared/prop/firmPresets';
import { fillFromPreset } from '../../../shared/prop/presetRules';
import type { PropPreset } from '../../../shared/prop/propPresets';
import type { PropPhase, PropRules } from '../../../shared/prop/propRules';

export function presetOf({ firm }: PropRules): FirmPreset | undefined {
  return PROP_PRESETS.find((preset) => preset.firm === firm);
}

/** The trader's own preset that the rules were filled in from, unless a known firm has that name. */
export function ownPresetOf(rules: PropRules, presets: readonly PropPreset[]): PropPreset | undefined {
  if (rules.firm === '' || presetOf(rules)) return undefined;
  return presets.find(({ name }) => name === rules.firm);
}

/** The rules of an account that has just been called a prop firm's. */
export function firstRules(balance: number): PropRules {
  return APEX.rules(sizeOf(APEX, balance, 50_000), 'funded', 'eod');
}

/** Another firm is another account: its payouts and fees start afresh. */
export function fromFirm(preset: FirmPreset, { size, phase, drawdownMode }: PropRules): PropRules {
  return preset.rules(sizeOf(preset, size), phase, drawdownMode);
}

export function fromOwnPreset(
  preset: PropPreset,
  now: PropRules,
  phase = now.phase,
  mode = preset.rules.drawdownMode,
): PropRules {
  return { ...fillFromPreset(preset, phase, mode), ...historyOf(now, phase) };
}

export function otherFirm({ size, startDate }: PropRules): PropRules {
  return { ...customRules(size), startDate };
}

/** The rules after another size, phase or drawdown mode was chosen, with the numbers that the firm has for it. */
export function refill(
  now: PropRules,
  change: Partial<Pick<PropRules, 'size' | 'phase' | 'drawdownMode'>>,
  presets: readonly PropPreset[],
): PropRules {
  const next = { ...now, ...change };
  const own = ownPresetOf(now, presets);
  if (own) {
    const filled = fromOwnPreset(own, now, next.phase, next.drawdownMode);
    // The presets know no evaluation fee of a funded account, but the account that passed has cost it.
    return next.phase === 'funded' ? { ...filled, evaluationFee: now.evaluationFee } : filled;
  }

  const preset = presetOf(now);
  const row = preset?.sizes.find(({ size }) => size === next.size);
  if (!preset || !row) return next;
  const { evaluationFee, activationFee } = now;
  return {
    ...preset.rules(row, next.phase, next.drawdownMode),
    ...historyOf(now, next.phase),
    evaluationFee,
    activationFee,
  };
}

/** What happened on the account, whatever its rules. Only an evaluation moves on to a funded account. */
function historyOf({ startDate, payouts, fundedAccount }: PropRules, phase: PropPhase) {
  return { startDate, payouts, fundedAccount: phase === 'evaluation' ? fundedAccount : null };
}

/** The row for the first of the sizes that the firm offers. */
function sizeOf({ sizes }: FirmPreset, ...wanted: readonly number[]): FirmSize {
  for (const size of wanted) {
    const row = sizes.find((offered) => offered.size === size);
    if (row) return row;
  }
  return sizes[0];
}
