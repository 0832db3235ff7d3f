import { MAX_AMOUNT } from '../../../shared/prop/propRules';
import { typedNumber } from '../../../shared/values/typedNumber';

/** A typed amount or count, "$50,000" say: null for an empty text, undefined for what no rule can hold. */
export function readAmount(text: string): number | null | undefined {
  const plain = text.replace(/[$%\s]/g, '');
  if (plain === '') return null;
  const amount = typedNumber(plain) ?? -1;
  return amount >= 0 && amount <= MAX_AMOUNT ? amount : undefined;
}

export function writeAmount(amount: number | null): string {
  return `${amount ?? ''}`;
}
