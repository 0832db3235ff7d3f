import { typedNumber } from './typedNumber';

/** The amount of money that a text says; undefined also for "50.000", which much of the world reads as 50,000. */
export function typedAmount(text: string): number | undefined {
  return /^[+-]?[1-9]\d*\.\d\d0$/.test(text.trim()) ? undefined : typedNumber(text);
}
