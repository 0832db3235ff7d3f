import { DEFAULT_PRESET_RULES, presetPair } from '../../prop/presetRules';
import { isPresetRules, type PresetRules, upgradePresetRules } from '../../prop/propPresets';
import { isFiniteNumber, isOneOf, isRecord } from '../../values/checks';
import type { Programme } from '../campaign/simulateCampaign';
import type { ContractUnit } from '../days/simDaysFrom';

/** The prop firm that the simulator plays: its rules, and what the trader would buy and follow. */
export type SimPropSettings = {
  /** The firm's rules are applied. */
  open: boolean;
  rules: PresetRules;
  /** In which contracts the risks are tried. */
  unit: ContractUnit;
  evaluationMonthly: boolean;
  fundedMonthlyFee: number;
  maxAttempts: number | null;
  maxPayouts: number | null;
  /** Trading days of one simulated run. */
  periodDays: number;
};

export const PROP_SETTINGS_KEY = 'ui.edgePropSimulator';

export const DEFAULTS: SimPropSettings = {
  open: false,
  rules: DEFAULT_PRESET_RULES,
  unit: 'micro',
  evaluationMonthly: false,
  fundedMonthlyFee: 0,
  maxAttempts: null,
  maxPayouts: 3,
  periodDays: 252,
};

export const CONTRACT_UNITS: readonly { value: ContractUnit; label: string; title: string }[] = [
  { value: 'micro', label: 'Micro', title: 'Size in micro contracts (e.g. MNQ, MES)' },
  { value: 'full', label: 'Full size', title: 'Size in full-size contracts (e.g. NQ, ES)' },
];

/** Ten years: what a slip of the finger adds to that would only stall the page. */
export const MAX_PERIOD_DAYS = 2520;

export function isSettings(value: unknown): value is SimPropSettings {
  return (
    isRecord(value) &&
    typeof value.open === 'boolean' &&
    isPresetRules(value.rules) &&
    isOneOf(
      value.unit,
      CONTRACT_UNITS.map((unit) => unit.value),
    ) &&
    typeof value.evaluationMonthly === 'boolean' &&
    isFiniteNumber(value.fundedMonthlyFee) &&
    value.fundedMonthlyFee >= 0 &&
    isCount(value.maxAttempts) &&
    isCount(value.maxPayouts) &&
    value.periodDays !== null &&
    isCount(value.periodDays)
  );
}

function isCount(value: unknown): value is number | null {
  return value === null || (isFiniteNumber(value) && value >= 1);
}

/** Brings older records forward; without rules there is nothing to keep. */
export function upgradeSettings(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  const settings = { ...DEFAULTS, ...stored, rules: upgradePresetRules(stored.rules) };
  return isFiniteNumber(settings.periodDays)
    ? { ...settings, periodDays: Math.min(settings.periodDays, MAX_PERIOD_DAYS) }
    : settings;
}

export function programmeOf(settings: SimPropSettings): Programme {
  const { rules, evaluationMonthly, fundedMonthlyFee, maxAttempts, maxPayouts, periodDays } = settings;
  const { evaluation, funded } = presetPair('', rules);
  return {
    evaluation,
    funded,
    costs: {
      evaluationFee: evaluation.evaluationFee,
      evaluationMonthly,
      activationFee: funded.activationFee,
      fundedMonthlyFee,
    },
    limits: { maxTotalDays: periodDays, maxEvaluationDays: rules.evaluationDaysLimit, maxAttempts, maxPayouts },
  };
}
