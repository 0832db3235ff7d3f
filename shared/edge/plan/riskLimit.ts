import { formatCurrency, formatCurrencyWhole, formatPercent, formatRatio, wholePercent } from '../../values/format';
import type { InsightsPrefs } from './insightsPrefs';

/** Serves where the trades' accounts have no starting balance. */
export const DEFAULT_BALANCE = 50_000;
const HIGHEST_LIMIT = 0.99;
const DOLLAR_STEP = 50;

type LimitPrefs = Pick<InsightsPrefs, 'drawdownLimit' | 'drawdownUnit' | 'drawdownDollars'>;

/** The drawdown limit and the risks that follow from it, in the trader's unit. */
export type RiskLimit = {
  unit: InsightsPrefs['drawdownUnit'];
  balance: number;
  /** Of the balance. */
  share: number;
  text: string;
  /** A risk, given as a share of the balance. */
  riskText: (share: number) => string;
  /** The same risk the other way round; empty when there is nothing to add. */
  riskNote: (share: number) => string;
  /** " ($500 of $50,000.00)", or nothing without a starting balance. */
  shareOfStart: (share: number) => string;
};

export function riskLimit(prefs: LimitPrefs, start: number | null): RiskLimit {
  const balance = start ?? DEFAULT_BALANCE;
  const ofStart = (share: number) =>
    start === null ? '' : `${wholeDollars(start * share)} of ${formatCurrency(start)}`;
  const shareOfStart = (share: number) => (start === null ? '' : ` (${ofStart(share)})`);
  if (prefs.drawdownUnit === 'percent') {
    return {
      unit: prefs.drawdownUnit,
      balance,
      share: prefs.drawdownLimit,
      text: `${wholePercent(prefs.drawdownLimit)} of the balance`,
      riskText: riskPercent,
      riskNote: ofStart,
      shareOfStart,
    };
  }
  const share = Math.min(prefs.drawdownDollars / balance, HIGHEST_LIMIT);
  return {
    unit: prefs.drawdownUnit,
    balance,
    share,
    text: `${formatCurrency(prefs.drawdownDollars)} (${formatPercent(share)} of ${formatCurrency(balance)})`,
    riskText: (risk) => wholeDollars(balance * risk),
    riskNote: (risk) =>
      `${riskPercent(risk)} of ${formatCurrency(balance)}${start === null ? ' (default balance)' : ''}`,
    shareOfStart,
  };
}

/** The same limit in the other unit. */
export function inDrawdownUnit(
  prefs: LimitPrefs,
  unit: LimitPrefs['drawdownUnit'],
  { balance, share }: Pick<RiskLimit, 'balance' | 'share'>,
): LimitPrefs {
  if (unit === prefs.drawdownUnit) return prefs;
  if (unit === 'dollars') {
    const dollars = Math.round((prefs.drawdownLimit * balance) / DOLLAR_STEP) * DOLLAR_STEP;
    return { ...prefs, drawdownUnit: unit, drawdownDollars: Math.max(DOLLAR_STEP, dollars) };
  }
  const percent = Math.round(share * 100) / 100;
  return { ...prefs, drawdownUnit: unit, drawdownLimit: Math.min(0.5, Math.max(0.01, percent)) };
}

/** Risks are small shares of the balance: with one decimal, 0.45% would read as a tenth less than its money. */
export function riskPercent(share: number): string {
  return `${formatRatio(share * 100)}%`;
}

/** "about -$300" for so many R, or nothing while the usual risk isn't known. */
export function inMoney(r: number, usualRisk: number | null): string {
  return usualRisk === null ? '' : `about ${wholeDollars(r * usualRisk)}`;
}

function wholeDollars(amount: number): string {
  return formatCurrencyWhole(Math.round(amount) + 0);
}
