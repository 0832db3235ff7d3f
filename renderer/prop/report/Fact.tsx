import type { ReactNode } from 'react';

type FactProps = { label: string; value: ReactNode; strong?: boolean };

/** A line of a list of `facts`. */
export function Fact({ label, value, strong = false }: FactProps) {
  return (
    <div>
      <dt>{strong ? <b>{label}</b> : label}</dt>
      <dd>{strong ? <b>{value}</b> : value}</dd>
    </div>
  );
}
