import { formatCurrency } from '../../../shared/values/format';

/** Whole amounts go without their cents. */
export function axisMoney(value: number): string {
  return formatCurrency(value).replace(/\.00$/, '');
}
