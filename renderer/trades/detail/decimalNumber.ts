/** The number that a box holds; undefined for any other text, such as "1e3" or "0x10". */
export function decimalNumber(text: string): number | undefined {
  const typed = text.trim();
  return /^[+-]?(\d+\.?\d*|\.\d+)$/.test(typed) ? Number(typed) : undefined;
}
