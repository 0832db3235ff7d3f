import { formatNumber, plural } from '../../../shared/values/format';

/** Tells of an import's new trades why they are nowhere to be seen; null where the filter shows them all. */
export type WhyHidden = (addedIds: readonly number[]) => string | null;

export function hiddenText(hidden: number, added: number): string | null {
  if (hidden === 0) return null;
  const who =
    hidden === added ? plural(added, 'new trade') : `${formatNumber(hidden)} of the ${formatNumber(added)} new trades`;
  return `${who} ${hidden === 1 ? "doesn't" : "don't"} match the current filters.`;
}
