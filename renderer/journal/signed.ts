/** A result's text with its sign, also for a gain; what is shown as nothing has none. */
export function signed(value: number, format: (value: number) => string): string {
  const text = format(value);
  return value > 0 && /[1-9]/.test(text) ? `+${text}` : text;
}

/** A fall is written as a loss; no fall has no sign. */
export function fallText(fall: number, format: (value: number) => string): string {
  return format(0 - fall);
}
