import type { PageInfo } from '../journal/pages';
import { EmptyState } from '../kit/controls/EmptyState';

/** Stands in for a page whose content does not exist. */
export function PlaceholderPage({ page }: { page: PageInfo }) {
  return (
    <EmptyState icon={page.icon} title={page.label} action={<small className="small faint">Coming soon</small>}>
      {page.summary}
    </EmptyState>
  );
}
