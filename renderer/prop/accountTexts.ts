/*
 * Turns an account's report into the short words that lists and tiles share, so the same account
 * reads alike in each.
 */
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import type { DrawdownMode } from '../../shared/prop/propRules';
import { formatCurrency, plural } from '../../shared/values/format';

export const MODE_LABEL: Record<DrawdownMode, string> = { eod: 'EOD', intraday: 'Intraday', static: 'Static' };

/** "$50K" for whole thousands. */
export function shortSize(size: number): string {
  // 50000 gives $50K; 2500 is no whole thousand, so it goes to formatCurrency. The lower bound
  // keeps 0 from becoming $0K.
  return size >= 1000 && size % 1000 === 0 ? `$${size / 1000}K` : formatCurrency(size);
}

export function stage({ rules }: PropAccountReport): string {
  return rules.phase === 'evaluation' ? 'Evaluation' : 'Funded';
}

export function firmName({ rules }: PropAccountReport): string {
  // A firm name of nothing but spaces counts as missing.
  return rules.firm.trim() || 'Prop firm';
}

/** "Northgate Funding · $50K · EOD" */
export function subtitle(report: PropAccountReport): string {
  const { size, drawdownMode } = report.rules;
  return [firmName(report), shortSize(size), MODE_LABEL[drawdownMode]].join(' · ');
}

/** A number of days that may not be known; averages are rounded. */
export function daysText(days: number | null): string {
  return days === null ? '—' : plural(Math.round(days), 'day');
}
