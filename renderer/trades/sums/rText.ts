import { formatNumber } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';

/** "+1.24R": an R that is read on its own, so its sign is written out. */
export function rText(r: number): string {
  return `${r > 0 ? '+' : ''}${formatNumber(roundCents(r))}R`;
}
