/** The decimal number that a text says; undefined for any other text, such as "1e3", "0x10" or "1,24". */
export function typedNumber(text: string): number | undefined {
  const plain = ungrouped(text.trim());
  // No negative zero: it would show as "-0".
  return DECIMAL.test(plain) ? Number(plain) + 0 : undefined;
}

// Digits can stand in one place of it only: a pattern that may part them anywhere takes minutes for a long cell.
const DECIMAL = /^[+-]?(\d+(\.\d*)?|\.\d+)$/;

/**
 * Takes the commas out of a number where they group thousands. Any other comma stays, so that the text is no number:
 * much of the world writes 1.24 as "1,24", which must never count as 124.
 */
export function ungrouped(number: string): string {
  // Few have one, and a long list has many numbers.
  if (!number.includes(',')) return number;
  return number.replace(/^[+-]?[1-9]\d{0,2}(,\d{3})+(?![\d,])/, (whole) => whole.replaceAll(',', ''));
}
