import { isFiniteNumber, isListOf, isOneOf, isRecord, isText } from '../../values/checks';
import { type ComboPart, isComboParts } from '../combos/comboParts';
import {
  type Choice,
  type GroupRef,
  isPlanChoice,
  type PlanChoice,
  sameGroup,
  withChoice,
  withoutChoice,
} from './choices';

type DrawdownUnit = 'percent' | 'dollars';

/** What the trader set on the Insights page; the simulator shares the combinations. */
export type InsightsPrefs = {
  /** From how many trades on a group is ranked. */
  minTrades: number;
  /** The drawdown that the sizing allows: a share of the balance, or an amount, as the unit says. */
  drawdownLimit: number;
  drawdownUnit: DrawdownUnit;
  drawdownDollars: number;
  /** Share of the simulated runs that must stay within it. */
  confidence: number;
  /** Trades ahead; null for as many as there are with a risk. */
  horizon: number | null;
  /** Ids of the dimensions whose groups are listed. */
  breakdown: string[];
  /** Share of the position taken off at a partial exit. */
  partialShare: number;
  planChoices: PlanChoice[];
  customCombos: ComboPart[][];
};

export const INSIGHTS_KEY = 'ui.edgeInsights';
/** The sizing draws 2,000 runs of this many trades at every opening of the page. */
export const MAX_HORIZON = 5000;

export const DEFAULT_PREFS: InsightsPrefs = {
  minTrades: 10,
  drawdownLimit: 0.1,
  drawdownUnit: 'percent',
  drawdownDollars: 2000,
  confidence: 0.95,
  horizon: 100,
  breakdown: [],
  partialShare: 0.5,
  planChoices: [],
  customCombos: [],
};

export const DRAWDOWN_UNITS: readonly { value: DrawdownUnit; label: string; title: string }[] = [
  { value: 'percent', label: '%', title: 'A percent of the balance' },
  { value: 'dollars', label: '$', title: 'An amount' },
];

export function isPrefs(value: unknown): value is InsightsPrefs {
  return (
    isRecord(value) &&
    isAtLeast(value.minTrades, 1) &&
    isShare(value.drawdownLimit) &&
    isOneOf(value.drawdownUnit, ['percent', 'dollars']) &&
    isFiniteNumber(value.drawdownDollars) &&
    value.drawdownDollars > 0 &&
    isShare(value.confidence) &&
    value.confidence >= 0.5 &&
    (value.horizon === null || isAtLeast(value.horizon, 1)) &&
    isListOf(value.breakdown, (id) => isText(id)) &&
    isShare(value.partialShare) &&
    isListOf(value.planChoices, isPlanChoice) &&
    isListOf(value.customCombos, isComboParts)
  );
}

function isAtLeast(value: unknown, least: number): value is number {
  return isFiniteNumber(value) && value >= least;
}

function isShare(value: unknown): value is number {
  return isFiniteNumber(value) && value > 0 && value < 1;
}

/** Fills what an older record lacks; it knew a single breakdown. */
export function upgradePrefs(stored: unknown): unknown {
  if (!isRecord(stored)) return stored;
  const { dimension, horizon, ...known } = stored;
  const breakdown = known.breakdown ?? (isText(dimension, undefined, 1) ? [dimension] : []);
  const ahead = isFiniteNumber(horizon) ? Math.min(horizon, MAX_HORIZON) : horizon;
  return { ...DEFAULT_PREFS, ...known, ...('horizon' in stored && { horizon: ahead }), breakdown };
}

type ComboSave = { parts: ComboPart[]; group: GroupRef; choice: Choice };

/** With the combination among the trader's own, unless it is one of them, and its choice set. */
export function withCombo(
  prefs: InsightsPrefs,
  { parts, group, choice }: ComboSave,
  /** Of the saved combinations. */
  groups: readonly GroupRef[],
): InsightsPrefs {
  const isSaved = groups.some((saved) => sameGroup(saved, group));
  return {
    ...prefs,
    customCombos: isSaved ? prefs.customCombos : [...prefs.customCombos, parts],
    planChoices:
      choice === 'neutral' ? withoutChoice(prefs.planChoices, group) : withChoice(prefs.planChoices, group, choice),
  };
}

/** Without the combination and its choice. By what it is: the page lists them as they were some moments ago. */
export function withoutCombo(prefs: InsightsPrefs, removed: readonly ComboPart[], group: GroupRef): InsightsPrefs {
  const text = JSON.stringify(removed);
  return {
    ...prefs,
    customCombos: prefs.customCombos.filter((parts) => JSON.stringify(parts) !== text),
    planChoices: withoutChoice(prefs.planChoices, group),
  };
}
