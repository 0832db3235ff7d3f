import { roundCents } from '../values/money';

/** "1.5": at most two decimals. */
export function rText(r: number): string {
  return String(roundCents(r));
}

/** "+1.5R", "−2R". */
export function signedR(r: number): string {
  return `${r < 0 ? '−' : '+'}${rText(Math.abs(r))}R`;
}

/** A list's title for one of its items: "Strategies" gives "strategy". */
export function singular(title: string): string {
  const lower = title.toLowerCase();
  return lower.endsWith('ies') ? `${lower.slice(0, -3)}y` : lower.replace(/s$/, '');
}
