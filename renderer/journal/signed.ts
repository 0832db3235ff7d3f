import { shownSign } from '../../shared/values/money';

/** A result's text with its sign, also for a gain. */
export function signed(value: number, format: (value: number) => string): string {
  return shownSign(value) > 0 ? `+${format(value)}` : format(value);
}

/** A fall is written as a loss; no fall has no sign. */
export function fallText(fall: number, format: (value: number) => string): string {
  return format(0 - fall);
}
