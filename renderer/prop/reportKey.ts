import type { PropAccountReport } from '../../shared/prop/propAccountReports';

/** Tells a live account from the reports of deleted ones that bore its name. Stored with the page's open boxes. */
export function reportKey({ kept, name }: PropAccountReport): string {
  return kept ? `kept:${name}:${kept.removedAt}` : `live:${name}`;
}
