import { type ReactNode, useId } from 'react';
import { GUIDE_SECTION } from '../kit/scrollGuide/guideMarks';
import styles from './EdgeSection.module.css';

type EdgeSectionProps = {
  id: string;
  title: string;
  note?: ReactNode;
  /** At the right end of its head. */
  tools?: ReactNode;
  children: ReactNode;
};

/** A part of a long page under its own name. */
export function EdgeSection({ id, title, note, tools, children }: EdgeSectionProps) {
  const titleId = useId();
  return (
    <section id={id} className="part" aria-labelledby={titleId} {...{ [GUIDE_SECTION]: title }}>
      <header className={styles.head}>
        <h2 id={titleId}>{title}</h2>
        {tools && <div className="tools">{tools}</div>}
        {note && <p className="small muted">{note}</p>}
      </header>
      {children}
    </section>
  );
}
