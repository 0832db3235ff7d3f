import { formatNumber } from '../../../shared/values/format';

/** What to say of a text that reached its limit: the browser cuts what doesn't fit, and tells nobody. */
export function fullText(text: string, maxLength = Number.POSITIVE_INFINITY): string | null {
  // It cuts no character in two, and some count twice.
  if (text.length < maxLength - 1) return null;
  return `Full: ${formatNumber(maxLength)} characters fit in here. Anything beyond was left out.`;
}
