import { useEffect } from 'react';

/** The field that was pressed or typed in last and has a list of the browser's own, which doesn't tell when it opens. */
let listed: HTMLElement | null = null;
const note = ({ target }: Event): void => {
  if (target instanceof HTMLElement && target.matches('[list]')) listed = target;
};
globalThis.addEventListener?.('pointerdown', note, true);
globalThis.addEventListener?.('keydown', note, true);

/** Closes the list that the browser may show under the field that has the keyboard; answers whether it may have. */
export function closeBrowserList(): boolean {
  const field = listed;
  listed = null;
  if (field === null || field !== document.activeElement) return false;
  // It goes when its field is left.
  field.blur();
  field.focus({ preventScroll: true });
  return true;
}

/**
 * For the `list` of a field: nothing once it isn't offered any more. The browser lays its list over the fields below,
 * where the next press then lands, and leaves it there when the last keys came quickly.
 */
export function useBrowserList(id: string, offered: boolean): string | undefined {
  useEffect(() => {
    if (!offered) closeBrowserList();
  }, [offered]);
  return offered ? id : undefined;
}
