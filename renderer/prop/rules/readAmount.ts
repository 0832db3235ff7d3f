import { MAX_AMOUNT } from '../../../shared/prop/propRules';

/** A typed amount or count, "$50,000" say: null for an empty text, undefined for what no rule can hold. */
export function readAmount(text: string): number | null | undefined {
  const plain = text.replace(/[$,%\s]/g, '');
  if (plain === '') return null;
  const amount = /^(\d+\.?\d*|\.\d+)$/.test(plain) ? Number(plain) : Number.NaN;
  return amount <= MAX_AMOUNT ? amount : undefined;
}

export function writeAmount(amount: number | null): string {
  return `${amount ?? ''}`;
}
