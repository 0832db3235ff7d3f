import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { noteRowMove, noteRowPress } from '../../journal/rowsInUse';
import { moveByArrow } from '../../kit/focus/moveByArrow';
import { hasClosed } from '../../kit/focus/usePressOutside';
import { withIndex } from '../../kit/rows/withIndex';
import { classNames } from '../../kit/styles/classNames';
import { NOTHING_LISTED } from '../nothingListed';
import styles from './TradesTable.module.css';
import { useSteadyColumns } from './useSteadyColumns';

type ScrollingTableProps = {
  count: number;
  /** By what the rows were chosen and sorted: when it changes, the list is shown from its top. */
  arrangedBy?: unknown;
  head: ReactNode;
  /** Stands on top, in one card with the table. */
  toolbar?: ReactNode;
  /** The row that is open elsewhere; index -1 when the table doesn't hold it. */
  open: { id: number; index: number } | null;
  /** The row that the table begins with in its middle. */
  focusIndex?: number;
  /** Draws the row of an index, with a key of its own. */
  children: (index: number) => ReactNode;
};

// Short lists are drawn whole; of longer ones only the rows in view are.
const WHOLE_LIST = 200;
const ROWS_AROUND = 8;

/** A table under a standing header, as quick with 50,000 rows as with 50. */
export function ScrollingTable(props: ScrollingTableProps) {
  const { count, arrangedBy, head, toolbar, open, focusIndex, children } = props;
  const area = useRef<HTMLDivElement>(null);
  const table = useRef<HTMLTableElement>(null);
  const sample = useRef<HTMLDivElement>(null);
  const rowHeight = useHeight(sample);
  const focused = useRef<number | null>(null);
  const lastOpen = useRef<number | null>(null);
  const closesMenu = useRef(false);
  /** How far from the top of the page the table stood when a row was last opened or closed. */
  const place = useRef<number | null>(null);
  const drawsAll = count <= WHOLE_LIST;

  const virtualizer = useVirtualizer({
    count,
    enabled: !drawsAll,
    getScrollElement: () => area.current,
    estimateSize: () => rowHeight,
    overscan: ROWS_AROUND,
    // The focused row stays drawn wherever the table is scrolled to, or the keyboard would lose its place. So does the one
    // that was open last: it gets the keyboard as it closes, perhaps before the table has followed a fast step to it.
    rangeExtractor: (range) =>
      withIndex(withIndex(defaultRangeExtractor(range), focused.current, count), lastOpen.current, count),
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new height makes the library's places stale
  useLayoutEffect(() => virtualizer.measure(), [virtualizer, rowHeight]);
  useSteadyColumns(table, !drawsAll, count);

  const arrangement = useRef(arrangedBy);
  useLayoutEffect(() => {
    if (arrangement.current === arrangedBy) return;
    arrangement.current = arrangedBy;
    area.current?.scrollTo({ top: 0 });
  }, [arrangedBy]);

  const openId = open?.id;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another open row is scrolled to, not one that moved
  useLayoutEffect(() => {
    if (!area.current) return;
    // In a small window the panel that opens beside the table pushes it down: the next press would hit another row.
    const { offsetTop } = area.current;
    area.current.scrollTop += offsetTop - (place.current ?? offsetTop);
    place.current = offsetTop;
    if (open && open.index >= 0 && table.current) {
      lastOpen.current = open.index;
      showRow(area.current, table.current, open.index, rowHeight);
    }
  }, [openId, rowHeight]);

  useLayoutEffect(() => {
    if (focusIndex === undefined || focusIndex < 0 || !area.current) return;
    area.current.scrollTop = (focusIndex + 0.5) * rowHeight - area.current.clientHeight / 2;
  }, [focusIndex, rowHeight]);

  const drawn = drawsAll ? [...Array(count).keys()] : virtualizer.getVirtualItems().map(({ index }) => index);
  const rows = drawn.flatMap((index, place) => {
    const skipped = index - (drawn[place - 1] ?? -1) - 1;
    return skipped > 0
      ? [<Gap key={`gap ${index}`} height={skipped * rowHeight} />, children(index)]
      : [children(index)];
  });
  const below = count - 1 - (drawn.at(-1) ?? -1);

  const scrollArea = (
    <div ref={area} className={classNames(styles.area, !toolbar && 'card')}>
      <div ref={sample} className={styles.rowSample} aria-hidden />
      <table ref={table} className={styles.table} aria-rowcount={count + 1}>
        {head}
        <tbody
          onPointerDown={({ nativeEvent }) => {
            noteRowPress(null);
            closesMenu.current = hasClosed(nativeEvent);
          }}
          onPointerMove={noteRowMove}
          onKeyDownCapture={({ key, target }) => {
            if ((key === 'Enter' || key === ' ') && target instanceof Element) noteRowPress(target.closest('tr'));
          }}
          onClickCapture={(event) => {
            // A press that closes an open menu does that alone, but may open the next. Those of the keyboard count none.
            if (!closesMenu.current || event.detail === 0 || opensMenu(event.target)) return;
            event.preventDefault();
            event.stopPropagation();
          }}
          onFocus={({ target }) => {
            const row = target.closest('tr')?.ariaRowIndex;
            focused.current = row ? Number(row) - FIRST_ROW : null;
          }}
          onBlur={() => {
            focused.current = null;
          }}
          onKeyDown={(event) => {
            if (event.key === 'ArrowUp' || event.key === 'ArrowDown') moveByArrow(event);
          }}
        >
          {rows}
          {below > 0 && <Gap height={below * rowHeight} />}
        </tbody>
      </table>
      {count === 0 && <p className={styles.noRows}>{NOTHING_LISTED}</p>}
    </div>
  );
  if (!toolbar) return scrollArea;
  return (
    <section className={classNames('card', styles.frame)}>
      {toolbar}
      {scrollArea}
    </section>
  );
}

function opensMenu(target: EventTarget): boolean {
  return target instanceof Element && target.closest('[aria-haspopup]') !== null;
}

/** What the first row is called by assistive technology: the header is row 1. */
export const FIRST_ROW = 2;

/** Holds the place of rows that aren't drawn. */
function Gap({ height }: { height: number }) {
  return (
    <tr aria-hidden>
      <td style={{ height, padding: 0 }} />
    </tr>
  );
}

/** Scrolls by the least movement that brings the whole row out from under the header and the lower edge. */
function showRow(area: HTMLElement, table: HTMLTableElement, index: number, rowHeight: number): void {
  const top = index * rowHeight;
  const room = area.clientHeight - (table.tHead?.offsetHeight ?? 0);
  if (top < area.scrollTop) area.scrollTop = top;
  else if (top + rowHeight > area.scrollTop + room) area.scrollTop = top + rowHeight - room;
}

/** The height that the trader's density gives a row, read off an element that has it. */
function useHeight(sample: RefObject<HTMLElement | null>): number {
  const [height, setHeight] = useState(32);
  useLayoutEffect(() => {
    const element = sample.current;
    if (!element) return;
    const read = () => setHeight(element.offsetHeight);
    read();
    const observer = new ResizeObserver(read);
    observer.observe(element);
    return () => observer.disconnect();
  }, [sample]);
  return height;
}
