import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * Keeps the columns of a table that draws only the rows in view from narrowing while it scrolls. Widths begin anew when
 * the list gets longer or shorter.
 */
export function useSteadyColumns(table: RefObject<HTMLTableElement | null>, active: boolean, count: number): void {
  const held = useRef({ count: 0, widths: '' });

  // After every drawing: each may have brought a wider cell, or taken the widest away.
  useLayoutEffect(() => {
    const element = table.current;
    if (!element) return;
    const heads = [...(element.tHead?.rows[0]?.cells ?? [])];
    const { count: before, widths } = held.current;
    if (active && before === count && widthsOf(heads).join() === widths) return;

    if (before !== count) for (const head of heads) head.style.minWidth = '';
    held.current = { count, widths: '' };
    if (!active) return;
    // Stretched columns are wider than their content; only the content's width is worth keeping.
    element.style.width = 'max-content';
    const own = widthsOf(heads);
    element.style.width = '';
    heads.forEach((head, place) => {
      head.style.minWidth = `${own[place]}px`;
    });
    held.current.widths = widthsOf(heads).join();
  });
}

function widthsOf(heads: readonly HTMLElement[]): number[] {
  return heads.map((head) => head.getBoundingClientRect().width);
}
