/*
 * Holds the options of the risk rows, reads a typed amount, and words the help below the amounts.
 * The option lists take their value types from the settings themselves, so a value that a setting
 * doesn't know won't compile. The help is worked out from the arguments alone.
 */
import type { RiskSettings, RMode } from '../../../shared/trades/risk';
import { formatCurrency } from '../../../shared/values/format';
import { typedAmount } from '../../../shared/values/typedAmount';

type Choice<Value extends string> = { value: Value; label: string };

export const R_MODES: readonly Choice<RMode>[] = [
  { value: 'net', label: 'Net R' },
  { value: 'gross', label: 'Gross R' },
];
export const RISK_UNITS: readonly Choice<RiskSettings['defaultRiskUnit']>[] = [
  { value: 'trade', label: '$ per trade' },
  { value: 'contract', label: '$ per contract' },
  { value: 'ticks', label: 'Ticks of stop' },
];
export const RISK_USES: readonly Choice<RiskSettings['useDefault']>[] = [
  { value: 'noStop', label: 'Only without a stop' },
  { value: 'always', label: 'Always' },
];
export const TOLERANCE_UNITS: readonly Choice<RiskSettings['breakevenUnit']>[] = [
  { value: 'dollars', label: '$' },
  { value: 'ticks', label: 'Ticks' },
];

/** A typed risk: null for an empty field, undefined for a text that is none. */
export function readRisk(text: string): number | null | undefined {
  // Comes first because an empty field is an answer of its own; past this line a text can give
  // only a number or undefined.
  if (text.trim() === '') return null;
  // -1 stands for an amount that typedAmount didn't give, so the one check below refuses it
  // together with negative ones. Zero passes, and the caller decides whether to take it.
  const amount = typedAmount(text) ?? -1;
  return amount >= 0 ? amount : undefined;
}

/** What the stored default risk comes to. */
export function defaultRiskHelp({ defaultRisk, defaultRiskUnit }: RiskSettings): string {
  if (defaultRisk === null) return 'Used to work out R for trades without a stop. Empty: those trades have no R.';
  // Ticks are a distance and not money, so they are shown without formatCurrency.
  if (defaultRiskUnit === 'ticks') {
    return `= ${defaultRisk} ticks from the entry, in dollars from each symbol's tick value and the size.`;
  }
  const amount = formatCurrency(defaultRisk);
  return defaultRiskUnit === 'trade'
    ? `= ${amount} a trade, whatever the size.`
    : `= ${amount} for each contract traded.`;
}

/**
 * Zero has a sentence of its own, as there is no range to name. Above it the unit decides the
 * wording: 4 in ticks reads "4 ticks a contract".
 */
export function toleranceHelp(tolerance: number, unit: RiskSettings['breakevenUnit']): string {
  if (tolerance === 0) return 'Empty: only a trade that ends exactly at $0 after commissions is break-even.';
  const amount = unit === 'dollars' ? formatCurrency(tolerance) : `${tolerance} ticks a contract`;
  return `Trades within ${amount} of zero (before commissions) count as break-even and are left out of win rate.`;
}
