import { APEX, customRules, type FirmPreset, type FirmSize, PROP_PRESETS } from '../../../shared/prop/firmPresets';
import { LASTING_LIMITS } from '../../../shared/prop/fundedRulesFor';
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

export function fromOwnPreset(preset: PropPreset, now: PropRules): PropRules {
  return { ...fillFromPreset(preset, now.phase, preset.rules.drawdownMode), ...historyOf(now, now.phase) };
}

export function otherFirm({ size, startDate }: PropRules): PropRules {
  return { ...customRules(size), startDate };
}

const FEES = ['evaluationFee', 'activationFee'];
const IN_BOTH_PHASES: readonly string[] = [...FEES, 'size', ...LASTING_LIMITS.flat()];

/** Rules that took the place of others. */
export type Refilled = { from: PropRules; to: PropRules };

/**
 * The rules after another size, phase or drawdown mode was chosen, with the numbers that the firm has for it. What the
 * trader typed in place of the firm's own stays, unless it belongs to another phase or size. The way straight back from
 * the `last` choice leads to the rules that were there.
 */
export function refill(
  now: PropRules,
  change: Partial<Pick<PropRules, 'size' | 'phase' | 'drawdownMode'>>,
  presets: readonly PropPreset[],
  last: Refilled | null = null,
): PropRules {
  const next = { ...now, ...change };
  const own = firmsOwn(next, presets);
  if (!own) return next;

  const isBack = last !== null && isAlike(last.to, now) && isAlike(last.from, next);
  const after = isBack ? last.from : own;
  const before = new Map<string, unknown>(Object.entries((isBack ? last.to : firmsOwn(now, presets)) ?? {}));
  const stays = (rule: string) => {
    if (next.size !== now.size) return FEES.includes(rule);
    return next.phase === now.phase || IN_BOTH_PHASES.includes(rule);
  };
  const isTyped = (rule: string, value: unknown) => JSON.stringify(value) !== JSON.stringify(before.get(rule));
  const typed = Object.entries(now).filter(([rule, value]) => stays(rule) && isTyped(rule, value));
  const filled = { ...after, ...Object.fromEntries(typed), ...historyOf(now, next.phase) };
  // The presets know no evaluation fee of a funded account, but the account that passed has cost it.
  return next.phase === 'funded' ? { ...filled, evaluationFee: now.evaluationFee } : filled;
}

function isAlike(a: PropRules, b: PropRules): boolean {
  return a.firm === b.firm && a.size === b.size && a.phase === b.phase && a.drawdownMode === b.drawdownMode;
}

/** What the firm has for an account of that size, phase and drawdown mode, where that is known. */
function firmsOwn(rules: PropRules, presets: readonly PropPreset[]): PropRules | undefined {
  const { size, phase, drawdownMode } = rules;
  const own = ownPresetOf(rules, presets);
  if (own) return fillFromPreset(own, phase, drawdownMode);
  const preset = presetOf(rules);
  const row = preset?.sizes.find((offered) => offered.size === size);
  return row && preset?.rules(row, phase, drawdownMode);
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
