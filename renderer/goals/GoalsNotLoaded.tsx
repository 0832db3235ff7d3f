/*
 * Stands in for goals that failed to load and offers a button that calls `onRetry`; the loading
 * itself is left to the caller.
 */
import { TriangleAlert } from 'lucide-react';
import { Button } from '../kit/controls/Button';
import { EmptyState } from '../kit/controls/EmptyState';

export function GoalsNotLoaded({ onRetry }: { onRetry: () => void }) {
  const retry = (
    <Button kind="primary" onClick={onRetry}>
      Try again
    </Button>
  );
  return (
    <EmptyState icon={TriangleAlert} title="Your goals couldn’t be loaded" action={retry} failed>
      Nothing was changed.
    </EmptyState>
  );
}
