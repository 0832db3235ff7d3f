import { useEffect, useMemo, useRef } from 'react';

/** What one open thing (menu, dialog, pop-up, panel) does with the keys that all of them listen for. */
export type KeyLayer = {
  onEscape: () => void;
  /** Given by what steps through a list with the arrow keys; a missing action is the end of the list. */
  steps?: { onPrevious?: () => void; onNext?: () => void };
  /** Floats in front of everything, and so makes way for whatever else opens over it. */
  isMenu?: boolean;
};

type Entry = { place: number; latest: { readonly current: KeyLayer } };

const open: Entry[] = [];
let places = 0;

/**
 * Puts a component on the one stack of everything open that answers Escape and the arrow keys, in the order of
 * opening; only the topmost acts. A control that needs one of these keys for itself stops the event's default action.
 */
export function useKeyLayer(layer: KeyLayer, active = true): void {
  const latest = useRef(layer);
  useEffect(() => {
    latest.current = layer;
  });

  // Numbered while drawing, because a parent is drawn before what it opens, but its effects run after.
  const place = useMemo(() => (active ? ++places : 0), [active]);
  useEffect(() => (active ? openLayer(place, latest) : undefined), [active, place]);
}

/** Listens for the keys from now on; the answer ends it. */
export function openLayer(place: number, latest: Entry['latest']): () => void {
  const entry = { place, latest };
  if (!latest.current.isMenu) closeMenus(place);
  if (open.length === 0) window.addEventListener('keydown', passToTopmost);
  open.push(entry);
  return () => {
    open.splice(open.indexOf(entry), 1);
    if (open.length === 0) window.removeEventListener('keydown', passToTopmost);
  };
}

/** Closes every open menu, or those under a place on the stack. */
export function closeMenus(under = Number.POSITIVE_INFINITY): void {
  for (const entry of [...open]) {
    if (entry.place < under && entry.latest.current.isMenu) entry.latest.current.onEscape();
  }
}

function passToTopmost(event: KeyboardEvent): void {
  if (event.defaultPrevented) return;
  const topmost = open.reduce<Entry | undefined>(
    (top, entry) => (top && top.place > entry.place ? top : entry),
    undefined,
  );
  if (!topmost) return;
  const { onEscape, steps } = topmost.latest.current;

  if (event.key === 'Escape') {
    event.preventDefault();
    onEscape();
    return;
  }
  if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return;
  if (!steps || event.ctrlKey || event.altKey || event.metaKey || takesText(event.target)) return;
  event.preventDefault();
  if (event.key === 'ArrowLeft') steps.onPrevious?.();
  else steps.onNext?.();
}

const PRESSED_INPUTS = ['checkbox', 'button', 'submit', 'reset', 'file', 'image'];

/** Whether the arrow keys belong to the element: a text field, a text area, a drop-down list or a radio button. */
export function takesText(target: EventTarget | null): boolean {
  if (target instanceof HTMLInputElement) return !PRESSED_INPUTS.includes(target.type);
  return (
    target instanceof HTMLTextAreaElement ||
    target instanceof HTMLSelectElement ||
    (target instanceof HTMLElement && target.isContentEditable)
  );
}
