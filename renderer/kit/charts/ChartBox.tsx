/*
 * Draws the same titled panel in two sizes, as a card in the page or large in a pop-up. The size
 * and the actions come from `ChartFrameContext` rather than from props, so `EnlargedChart` can
 * show a page's chart element large without changing it.
 */
import { Maximize2, X } from 'lucide-react';
import { type ReactNode, useContext } from 'react';
import { IconButton } from '../buttons/IconButton';
import { MoreInfo } from '../messages/MoreInfo';
import { classNames } from '../styles/classNames';
import styles from './ChartBox.module.css';
import { ChartFrameContext } from './chartFrame';

type ChartBoxProps = {
  title: string;
  /** What the chart shows, behind the info mark. */
  hint: string;
  toolbar?: ReactNode;
  /** Beside the title, at the right end. */
  corner?: ReactNode;
  /**
   * Joined last, after the classes of either size, so it applies to the card and to the large
   * panel alike.
   */
  className?: string;
  children: ReactNode;
};

/** The titled panel around a chart. */
export function ChartBox({ title, hint, toolbar, corner, className, children }: ChartBoxProps) {
  // Expanding is offered only on the small panel and closing only on the large one, each only if
  // the context brings its handler. While `isOutdated` is set, the old drawing stays, marked as
  // busy.
  const { large, isOutdated, onExpand, onClose } = useContext(ChartFrameContext);
  return (
    <section className={classNames(large ? styles.large : classNames('card', styles.small), styles.box, className)}>
      <header className={styles.head}>
        <div className={styles.title}>
          <h2>{title}</h2>
          <MoreInfo text={hint} />
          {!large && onExpand && (
            <IconButton small icon={Maximize2} label={`Expand ${title}`} className={styles.expand} onClick={onExpand} />
          )}
        </div>
        {corner && <div className={styles.corner}>{corner}</div>}
        {large && onClose && <IconButton icon={X} label="Close" title="Close (Esc)" onClick={onClose} />}
      </header>
      {toolbar && <div className={styles.toolbar}>{toolbar}</div>}
      <div aria-busy={isOutdated} className={classNames(styles.content, isOutdated && 'outdated')}>
        {children}
      </div>
    </section>
  );
}
