import { shownSign } from '../../../../shared/values/money';

/** The class that colours a figure by its sign; none for zero and for what is missing. */
export function toneClass(tone: number | null | undefined): 'profit' | 'loss' | undefined {
  const sign = shownSign(tone ?? 0);
  if (sign === 0) return undefined;
  return sign > 0 ? 'profit' : 'loss';
}
