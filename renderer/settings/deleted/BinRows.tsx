/*
 * Draws a list in which only the rows in or near the view exist in the page. The virtualizer
 * begins with an estimated height and measures each row once drawn, so a row may grow when
 * something is placed below it. Padding stands in for the rows left out.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useRef } from 'react';
import { classNames } from '../../kit/styles/classNames';
import styles from './BinRows.module.css';

type BinRowsProps<Entry> = {
  entries: readonly Entry[];
  keyOf: (entry: Entry) => string | number;
  className?: string;
  children: (entry: Entry) => ReactNode;
  /** Stands right below an entry's row. */
  below: (entry: Entry) => ReactNode;
};

const ROW_HEIGHT = 37;
const ROWS_AROUND = 10;

/** Rows in a scroll area of their own, so that what follows stays near; only those in view are drawn. */
export function BinRows<Entry>({ entries, keyOf, className, children, below }: BinRowsProps<Entry>) {
  const area = useRef<HTMLDivElement>(null);
  const virtualizer = useVirtualizer({
    count: entries.length,
    getScrollElement: () => area.current,
    estimateSize: () => ROW_HEIGHT,
    overscan: ROWS_AROUND,
    // A measured height stays with its entry when others leave the list.
    getItemKey: (index) => {
      const entry = entries[index];
      return entry === undefined ? index : keyOf(entry);
    },
  });
  // With 100 rows of 37 pixels and rows 20 to 40 drawn, the padding is 740 above and 3700 − 1517 =
  // 2183 below.
  const drawn = virtualizer.getVirtualItems();
  return (
    <div ref={area} className={styles.area}>
      <ul style={{ paddingTop: drawn[0]?.start, paddingBottom: virtualizer.getTotalSize() - (drawn.at(-1)?.end ?? 0) }}>
        {drawn.map(({ index, key }) => {
          const entry = entries[index];
          // The virtualizer reads data-index when it measures. The aria values give the full
          // count, which a screen reader can't tell from the drawn rows.
          return (
            entry !== undefined && (
              <li
                key={key}
                ref={virtualizer.measureElement}
                data-index={index}
                aria-setsize={entries.length}
                aria-posinset={index + 1}
              >
                <div className={classNames(styles.row, className)}>{children(entry)}</div>
                {below(entry)}
              </li>
            )
          );
        })}
      </ul>
    </div>
  );
}
