import { MONTHS } from '../../shared/time/dateFormat';
import { monthPlace } from '../../shared/time/months';
import { formatCurrency } from '../../shared/values/format';

/** "Jan 26", of a month YYYY-MM. */
export function shortMonth(month: string): string {
  return `${MONTHS[monthPlace(month)]} ${month.slice(2, 4)}`;
}

/** Whole amounts go without their cents. */
export function axisMoney(value: number): string {
  return formatCurrency(value).replace(/\.00$/, '');
}
