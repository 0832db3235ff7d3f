import { type RefCallback, useCallback } from 'react';

/** The room kept under a page that scrolls, less that under a page that fits. */
export const BUTTON_ROOM = 84 - 16;

/**
 * Marks an area whose content needs no scroll bar with `data-fits`. Such an area gives up the room that lets the last
 * rows scroll clear of the round add button.
 */
export function useFitsWithoutScroll(): RefCallback<HTMLElement> {
  return useCallback((area: HTMLElement | null) => {
    if (area === null) return;

    const check = (): void => {
      // A marked area has given up its room already; counting it twice would flip the mark to and fro.
      const room = area.hasAttribute('data-fits') ? 0 : BUTTON_ROOM;
      area.toggleAttribute('data-fits', area.scrollHeight - room <= area.clientHeight);
    };
    const sizes = new ResizeObserver(check);
    const watch = (): void => {
      sizes.disconnect();
      sizes.observe(area);
      for (const child of area.children) sizes.observe(child);
    };
    const children = new MutationObserver(() => {
      watch();
      check();
    });

    watch();
    children.observe(area, { childList: true });
    check();
    return () => {
      sizes.disconnect();
      children.disconnect();
    };
  }, []);
}
