import type { PropAccountReport } from '../../shared/prop/propAccountReports';

/** Tells a live account from the report of a deleted one that bore its name. Stored with the page's open boxes. */
export function reportKey({ kept, name }: PropAccountReport): string {
  return `${kept ? 'kept' : 'live'}:${name}`;
}
