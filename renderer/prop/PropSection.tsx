import { type ReactNode, useId } from 'react';

type PropSectionProps = {
  id?: string;
  title: string;
  /** Beside the title. */
  count?: number;
  /** The part's controls, at the right end of its head. */
  tools?: ReactNode;
  className?: string;
  onAnimationEnd?: () => void;
  children: ReactNode;
};

/** A part of the page under its own name. */
export function PropSection({ title, count, tools, children, ...rest }: PropSectionProps) {
  const titleId = useId();
  return (
    <section {...rest} aria-labelledby={titleId} className={`part ${rest.className ?? ''}`}>
      <header>
        <h2 id={titleId}>{title}</h2>
        {count !== undefined && <span className="muted">{count}</span>}
        {tools && <div className="tools">{tools}</div>}
      </header>
      {children}
    </section>
  );
}
