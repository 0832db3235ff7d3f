import type { GroupRules } from '../../edge/groupRules';
import type { PartialExit } from '../../edge/simulation/partialExit';
import type { SimParams, Sizing } from '../../edge/simulation/runRules';
import { roundShare } from '../../edge/sizing';
import { isAboveZero, isFiniteNumber, isListOf, isOneOf, isRecord, isText } from '../../values/checks';

export type SizingMode = Sizing['mode'];
type DayUnit = 'money' | 'r';

/** The rules under which the simulator replays the trades; a limit that is null is off. */
export type SimulatorSettings = {
  /** Null takes that of the accounts. */
  startBalance: number | null;
  sizing: SizingMode;
  /** What each trade risks when that is fixed; null takes the usual risk. */
  riskAmount: number | null;
  /** Percent of the balance that each trade risks when that follows the balance. */
  percent: number;
  maxTradesPerDay: number | null;
  dailyLossLimit: number | null;
  dailyProfitTarget: number | null;
  /** Of the two limits above. */
  dayUnit: DayUnit;
  partial: PartialExit | null;
  keep: GroupRules;
  skip: GroupRules;
  /** A simulated run that falls by this percent of the start counts as ruined. */
  ruinPercent: number;
};

export const SETTINGS_KEY = 'ui.edgeSimulator';

export const DEFAULTS: SimulatorSettings = {
  startBalance: null,
  sizing: 'actual',
  riskAmount: null,
  percent: 1,
  maxTradesPerDay: null,
  dailyLossLimit: null,
  dailyProfitTarget: null,
  dayUnit: 'money',
  partial: null,
  keep: {},
  skip: {},
  ruinPercent: 10,
};

export const SIZING: readonly { value: SizingMode; label: string; title: string }[] = [
  { value: 'actual', label: 'As traded', title: 'Each trade as it was' },
  { value: 'fixed', label: 'Fixed risk', title: 'Every trade risks the same amount (its net R × the amount)' },
  { value: 'percent', label: '% of balance', title: 'Every trade risks a share of the balance at the time' },
];

export const DAY_UNITS: readonly { value: DayUnit; label: string; title: string }[] = [
  { value: 'money', label: '$', title: 'Amounts' },
  { value: 'r', label: 'R', title: 'Multiples of each trade’s risk' },
];

export function isSettings(value: unknown): value is SimulatorSettings {
  return (
    isRecord(value) &&
    isNumberOrNull(value.startBalance) &&
    isOneOf(
      value.sizing,
      SIZING.map((choice) => choice.value),
    ) &&
    isNumberOrNull(value.riskAmount) &&
    isFiniteNumber(value.percent) &&
    isNumberOrNull(value.maxTradesPerDay) &&
    isNumberOrNull(value.dailyLossLimit) &&
    isNumberOrNull(value.dailyProfitTarget) &&
    isOneOf(
      value.dayUnit,
      DAY_UNITS.map((choice) => choice.value),
    ) &&
    (value.partial === null || isPartialExit(value.partial)) &&
    isGroupRules(value.keep) &&
    isGroupRules(value.skip) &&
    isFiniteNumber(value.ruinPercent)
  );
}

function isNumberOrNull(value: unknown): value is number | null {
  return value === null || isAboveZero(value);
}

function isPartialExit(value: unknown): value is PartialExit {
  return isRecord(value) && isFiniteNumber(value.share) && isFiniteNumber(value.atR);
}

function isGroupRules(value: unknown): value is GroupRules {
  return isRecord(value) && Object.values(value).every((keys) => isListOf(keys, (key) => isText(key)));
}

/** Fills what an older record lacks. */
export function upgradeSettings(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  const { fixedRisk = null, ...rest } = stored;
  // Stored unasked, whatever the trader usually risks.
  const riskAmount = fixedRisk === 200 ? null : fixedRisk;
  return { skip: {}, dayUnit: 'money', partial: null, riskAmount, ...rest };
}

export function simParamsOf(settings: SimulatorSettings, startBalance: number, usualRisk: number): SimParams {
  const { maxTradesPerDay, dailyLossLimit, dailyProfitTarget, dayUnit } = settings;
  const inR = dayUnit === 'r';
  return {
    startBalance,
    sizing: sizingOf(settings, usualRisk),
    maxTradesPerDay,
    dailyLossLimit: inR ? null : dailyLossLimit,
    dailyProfitTarget: inR ? null : dailyProfitTarget,
    dailyLossLimitR: inR ? dailyLossLimit : null,
    dailyProfitTargetR: inR ? dailyProfitTarget : null,
  };
}

function sizingOf({ sizing, riskAmount, percent }: SimulatorSettings, usualRisk: number): Sizing {
  if (sizing === 'fixed') return { mode: 'fixed', risk: riskAmount ?? usualRisk };
  return sizing === 'percent' ? { mode: 'percent', share: shareOf(percent) } : { mode: 'actual' };
}

/** 0.57 / 100 isn't the 0.0057 that a plan was worked out with. */
export function shareOf(percent: number): number {
  return roundShare(percent / 100);
}
