import { isCustomSymbol, isRate } from './commissions';

/** What a text in a rate field means: null for no rate, undefined for what is none. */
export function parseRate(text: string): number | null | undefined {
  const trimmed = text.trim();
  if (trimmed === '') return null;
  // Number() alone would read "0x10" as 16.
  const rate = PLAIN_NUMBER.test(trimmed) ? Number(trimmed) : Number.NaN;
  return isRate(rate) ? rate + 0 : undefined;
}

/** Why a symbol can't join the listed ones, or null when it can. */
export function symbolProblem(symbol: string, listed: readonly string[]): string | null {
  if (!isCustomSymbol(symbol)) return 'Use letters and numbers only, like ZM or MGC.';
  return listed.includes(symbol) ? `${symbol} is already in the list.` : null;
}

const PLAIN_NUMBER = /^[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?$/i;
