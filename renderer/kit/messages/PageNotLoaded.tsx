import { TriangleAlert } from 'lucide-react';
import type { ReactNode } from 'react';
import { Button } from '../buttons/Button';
import { EmptyState } from './EmptyState';

type PageNotLoadedProps = { title: string; onRetry: () => void; children?: ReactNode };

/** Stands in place of a page that couldn't be read, and asks for it again. */
export function PageNotLoaded({ title, onRetry, children = 'Nothing was changed.' }: PageNotLoadedProps) {
  const retry = (
    <Button kind="primary" onClick={onRetry}>
      Try again
    </Button>
  );
  return (
    <EmptyState icon={TriangleAlert} title={title} action={retry} failed>
      {children}
    </EmptyState>
  );
}
