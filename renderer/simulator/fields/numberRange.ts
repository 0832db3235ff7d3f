import { typedAmount } from '../../../shared/values/typedAmount';
import { typedNumber } from '../../../shared/values/typedNumber';

/** What a number field takes, and the step of its arrow keys. */
export type NumberRange = {
  step: number;
  /** Dollars and cents. */
  money?: true;
  /** Smaller and larger entries are refused. */
  least?: number;
  most?: number;
  /** 0 is refused. */
  aboveZero?: true;
  /** Fractions are rounded. */
  whole?: true;
  /** Larger entries count as this. */
  cap?: number;
};

export const MONEY: NumberRange = { step: 50, money: true, aboveZero: true };
export const COUNT: NumberRange = { step: 1, least: 1, whole: true };

/** A typed number; null for an empty text, undefined for what the range doesn't hold. */
export function readNumber(text: string, range: NumberRange): number | null | undefined {
  if (text.trim() === '') return null;
  const { money, least = 0, most = Number.MAX_SAFE_INTEGER, aboveZero, whole, cap = most } = range;
  const value = (money ? typedAmount : typedNumber)(text) ?? Number.NaN;
  if (!(value >= least && value <= most) || (aboveZero && value === 0)) return undefined;
  return Math.min(cap, whole ? Math.round(value) : value);
}
