import { Images, TriangleAlert } from 'lucide-react';
import { Button } from '../kit/controls/Button';
import { EmptyState } from '../kit/controls/EmptyState';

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

export function CoversNotLoaded({ onRetry }: { onRetry: () => void }) {
  return (
    <EmptyState
      icon={TriangleAlert}
      title="Your screenshots couldn’t be loaded"
      action={
        <Button kind="primary" onClick={onRetry}>
          Try again
        </Button>
      }
      failed
    >
      Nothing was changed.
    </EmptyState>
  );
}
