/*
 * Explains an empty gallery by its narrowest cause: the search first, then the bookmark filter,
 * then the page's own filters. search must come in trimmed, or blanks alone would count as a
 * search.
 */
import { Images } from 'lucide-react';
import { EmptyState } from '../kit/messages/EmptyState';

export function NoCards({ search, bookmarkedOnly }: { search: string; bookmarkedOnly: boolean }) {
  if (search !== '') return <EmptyState icon={Images} title={`Nothing here matches “${search}”.`} />;
  if (bookmarkedOnly) {
    return <EmptyState icon={Images} title="No bookmarked trades with screenshots under these filters." />;
  }
  return (
    <EmptyState icon={Images} title="No screenshots under these filters.">
      Add them in a trade’s detail or a day’s session.
    </EmptyState>
  );
}
