import { MAX_AMOUNT } from '../../../shared/prop/propRules';
import { typedAmount } from '../../../shared/values/typedAmount';
import { typedNumber } from '../../../shared/values/typedNumber';

/** A typed amount of money, "$50,000" say, or a count: null for an empty text, undefined for what no rule can hold. */
export function readAmount(text: string, money: boolean): number | null | undefined {
  const plain = text.replace(/[$%\s]/g, '');
  if (plain === '') return null;
  const amount = (money ? typedAmount : typedNumber)(plain) ?? -1;
  return amount >= 0 && amount <= MAX_AMOUNT ? amount : undefined;
}

export function writeAmount(amount: number | null): string {
  return `${amount ?? ''}`;
}
