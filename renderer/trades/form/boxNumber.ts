import { typedAmount } from '../../../shared/values/typedAmount';
import { ungrouped } from '../../../shared/values/typedNumber';

const NUMBER = /^-?(\d+(\.\d*)?|\.\d+)$/;

/** The number in a text box: null for an empty one, NaN for a text that is no number. */
export function parseNumber(text: string): number | null {
  const typed = ungrouped(text.trim());
  if (typed === '') return null;
  return NUMBER.test(typed) ? Number(typed) : Number.NaN;
}

/** The amount of money in a text box, in the same way. */
export function parseAmount(text: string): number | null {
  return text.trim() === '' ? null : (typedAmount(text) ?? Number.NaN);
}

// A number's own text would be "5e-7" for a tick of the yen, which is no number in a text box.
const plain = new Intl.NumberFormat('en-US', { useGrouping: false, maximumFractionDigits: 40 });

export function writeNumber(value: number | null): string {
  return value === null ? '' : plain.format(value);
}
