import { MONTH_CODES } from '../../../shared/trades/contracts';

const CONTRACT = new RegExp(`^([A-Z0-9]+)([${MONTH_CODES}])(\\d{1,2})$`);
const DECADE_MONTHS = 120;

/**
 * Names a contract month however its year is written: "ES Z 4" for ESZ24 and ESZ4. Undefined for any other text.
 * Contracts ten years apart share a key.
 */
export function contractKey(contract: string): string | undefined {
  const [, root, month, year] = CONTRACT.exec(contract.toUpperCase()) ?? [];
  return root && month && year ? `${root} ${month} ${year.at(-1)}` : undefined;
}

/** Whether two contracts can be of one month, whatever they are of. Some names tell none. */
export function isSameMonth(a: string, b: string): boolean {
  const [one, other] = [contractKey(a), contractKey(b)];
  return one === undefined || other === undefined || monthOf(one) === monthOf(other);
}

/** The keys of the other contract months of the roots, nearest month first and the earlier one of two as near. */
export function otherMonths(ownKey: string, roots: readonly string[], keys: Iterable<string>): string[] {
  const own = monthOf(ownKey);
  return [...keys]
    .filter((key) => key !== ownKey && roots.includes(rootOfKey(key)))
    .map((key) => ({ key, gap: monthGap(own, monthOf(key)) }))
    .sort((a, b) => Math.abs(a.gap) - Math.abs(b.gap) || a.gap - b.gap)
    .map(({ key }) => key);
}

export function rootOfKey(key: string): string {
  return key.split(' ')[0] ?? '';
}

function monthOf(key: string): number {
  const [, month = '', year = ''] = key.split(' ');
  return Number(year) * 12 + MONTH_CODES.indexOf(month);
}

/** Months between two contracts, the short way round the decade: from December 2029 to March 2030 it is 3. */
function monthGap(from: number, to: number): number {
  const gap = to - from;
  if (gap > DECADE_MONTHS / 2) return gap - DECADE_MONTHS;
  return gap < -DECADE_MONTHS / 2 ? gap + DECADE_MONTHS : gap;
}
