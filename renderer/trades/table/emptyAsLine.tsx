import type { ReactNode } from 'react';

/** Stands where a trade has nothing to show. */
export function EmptyMark() {
  return (
    <span className="none" role="img" aria-label="None">
      —
    </span>
  );
}

/** Steps a bare "—" back, so that a column's figures stand out. */
export function emptyAsLine(content: ReactNode): ReactNode {
  return content === '—' ? <EmptyMark /> : content;
}
