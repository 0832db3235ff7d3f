import { type RefObject, useEffect, useRef } from 'react';

let last: Event | null = null;

/** Whether this press has closed what lay over the thing that was pressed: it closes no more than that. */
export function hasClosed(press: Event): boolean {
  return press === last;
}

/** Calls back on every press outside the element, whatever else handles that press. */
export function usePressOutside(element: RefObject<HTMLElement | null>, onPress: () => void, active = true): void {
  const latest = useRef(onPress);
  useEffect(() => {
    latest.current = onPress;
  });

  useEffect(() => {
    if (!active) return;
    const check = (event: PointerEvent) => {
      if (!(event.target instanceof Node) || element.current?.contains(event.target)) return;
      last = event;
      latest.current();
    };
    document.addEventListener('pointerdown', check, true);
    return () => document.removeEventListener('pointerdown', check, true);
  }, [active, element]);
}
