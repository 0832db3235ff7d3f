import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import styles from './RowsInView.module.css';
import { withIndex } from './withIndex';

type RowsInViewProps = {
  /** The keys of all rows, in order. */
  keys: readonly string[];
  /** How high a row is about; each is measured when it is drawn. */
  rowHeight: number;
  gap?: number;
  children: (index: number) => ReactNode;
};

const ROWS_AROUND = 3;

/** Rows of any number that scroll with their page; only those near the view are in it. */
export function RowsInView({ keys, rowHeight, gap = 0, children }: RowsInViewProps) {
  const list = useRef<HTMLUListElement>(null);
  const top = useTopInPage(list);
  const virtualizer = useVirtualizer({
    count: keys.length,
    getScrollElement: () => pageOf(list.current),
    estimateSize: () => rowHeight,
    getItemKey: (index) => keys[index] ?? index,
    gap,
    overscan: ROWS_AROUND,
    scrollMargin: top,
    // The focused row stays drawn wherever the page is scrolled to, or the keyboard would lose its place.
    rangeExtractor: (range) => withIndex(defaultRangeExtractor(range), focusedRow(list.current), keys.length),
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new height makes the library's places stale
  useLayoutEffect(() => virtualizer.measure(), [virtualizer, rowHeight]);

  return (
    <ul ref={list} className={styles.rows} style={{ height: virtualizer.getTotalSize() }}>
      {virtualizer.getVirtualItems().map(({ index, key, start }) => (
        <li
          key={key}
          ref={virtualizer.measureElement}
          data-index={index}
          aria-setsize={keys.length}
          aria-posinset={index + 1}
          style={{ top: start - top }}
        >
          {children(index)}
        </li>
      ))}
    </ul>
  );
}

function focusedRow(list: HTMLElement | null): number | null {
  const row = document.activeElement?.closest<HTMLElement>('[data-index]');
  return row && list?.contains(row) ? Number(row.dataset.index) : null;
}

/** Pages scroll in the window's one main area. */
function pageOf(element: HTMLElement | null): HTMLElement | null {
  return element?.closest('main') ?? null;
}

/** How far down its page the list begins; what stands above it may grow. */
function useTopInPage(list: RefObject<HTMLElement | null>): number {
  const [top, setTop] = useState(0);
  useLayoutEffect(() => {
    const element = list.current;
    const page = pageOf(element);
    if (!element || !page) return;
    const read = () => setTop(element.getBoundingClientRect().top - page.getBoundingClientRect().top + page.scrollTop);
    read();
    const observer = new ResizeObserver(read);
    for (const child of page.children) observer.observe(child);
    return () => observer.disconnect();
  }, [list]);
  return top;
}
