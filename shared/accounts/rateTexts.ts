import { typedNumber } from '../values/typedNumber';
import { isCustomSymbol, isRate } from './commissions';

/** What a text in a rate field means: null for no rate, undefined for what is none. */
export function parseRate(text: string): number | null | undefined {
  if (text.trim() === '') return null;
  const rate = typedNumber(text);
  return isRate(rate) ? rate : undefined;
}

/** Why a symbol can't join the listed ones, or null when it can. */
export function symbolProblem(symbol: string, listed: readonly string[]): string | null {
  if (!isCustomSymbol(symbol)) return 'Use letters and numbers only, like ZM or MGC.';
  return listed.includes(symbol) ? `${symbol} is already in the list.` : null;
}
