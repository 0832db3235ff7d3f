import { isFiniteNumber, isListOf, isRecord, isText } from '../values/checks';
import { type DrawdownMode, isContractScaling, isDrawdownMode, MAX_PAYOUT_CAPS, type ScalingStep } from './propRules';

/** A firm's programme in one flat record: the rules of the evaluation and of the funded account after it. */
export type PresetRules = {
  size: number;
  drawdown: number;
  drawdownMode: DrawdownMode;
  dailyLossBreaches: boolean;
  maxContracts: number | null;

  profitTarget: number;
  dailyLossLimit: number | null;
  evaluationMinDays: number | null;
  /** Days that an evaluation may take; only the simulators use it. */
  evaluationDaysLimit: number | null;
  evaluationFee: number;
  evaluationConsistencyPct: number | null;
  evaluationScaling: ScalingStep[];

  /** Profit above the size at which the drawdown stops trailing. */
  lockAt: number | null;
  fundedDailyLossLimit: number | null;
  fundedMinDays: number | null;
  minPayout: number | null;
  consistencyPct: number | null;
  activationFee: number;
  fundedScaling: ScalingStep[];
  /** The trader's share of payouts. */
  profitSplitPct: number | null;
  /** Caps of the first, second, … payout. */
  payoutCaps: number[];
};

/** Rules that the trader saved under a name. */
export type PropPreset = { id: string; name: string; rules: PresetRules };

export const MAX_PROP_PRESETS = 200;

/** What presets saved before these rules existed mean by their absence. */
export const ADDED_RULES = {
  dailyLossBreaches: false,
  evaluationConsistencyPct: null,
  evaluationScaling: [],
  profitSplitPct: null,
  payoutCaps: [],
  fundedScaling: [],
} satisfies Partial<PresetRules>;

export function isPresetRules(value: unknown): value is PresetRules {
  return (
    isRecord(value) &&
    isAmount(value.size) &&
    isAmount(value.drawdown) &&
    isDrawdownMode(value.drawdownMode) &&
    typeof value.dailyLossBreaches === 'boolean' &&
    isAmountOrNull(value.maxContracts) &&
    isAmount(value.profitTarget) &&
    isAmountOrNull(value.dailyLossLimit) &&
    isAmountOrNull(value.evaluationMinDays) &&
    isAmountOrNull(value.evaluationDaysLimit) &&
    isAmount(value.evaluationFee) &&
    isAmountOrNull(value.evaluationConsistencyPct) &&
    isContractScaling(value.evaluationScaling) &&
    isAmountOrNull(value.lockAt) &&
    isAmountOrNull(value.fundedDailyLossLimit) &&
    isAmountOrNull(value.fundedMinDays) &&
    isAmountOrNull(value.minPayout) &&
    isAmountOrNull(value.consistencyPct) &&
    isAmount(value.activationFee) &&
    isContractScaling(value.fundedScaling) &&
    (value.profitSplitPct === null || (isAmount(value.profitSplitPct) && value.profitSplitPct <= 100)) &&
    isListOf(value.payoutCaps, isAmount, MAX_PAYOUT_CAPS)
  );
}

function isAmount(value: unknown): value is number {
  return isFiniteNumber(value) && value >= 0;
}

function isAmountOrNull(value: unknown): value is number | null {
  return value === null || isAmount(value);
}

function isPropPreset(value: unknown): value is PropPreset {
  return isRecord(value) && isText(value.id, undefined, 1) && isText(value.name) && isPresetRules(value.rules);
}

export function isPropPresets(value: unknown): value is PropPreset[] {
  return isListOf(value, isPropPreset, MAX_PROP_PRESETS);
}

export function upgradePresetRules(value: unknown): unknown {
  return isRecord(value) ? { ...ADDED_RULES, ...value } : value;
}

/** Reads stored presets, leaving out what can't be read. */
export function readPropPresets(value: unknown): PropPreset[] {
  if (!Array.isArray(value)) return [];
  return value
    .map((preset: unknown) => (isRecord(preset) ? { ...preset, rules: upgradePresetRules(preset.rules) } : preset))
    .filter(isPropPreset);
}
