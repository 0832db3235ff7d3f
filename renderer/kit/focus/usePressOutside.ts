import { type RefObject, useEffect, useRef } from 'react';

/** Calls back on every press outside the element, whatever else handles that press. */
export function usePressOutside(element: RefObject<HTMLElement | null>, onPress: () => void, active = true): void {
  const latest = useRef(onPress);
  useEffect(() => {
    latest.current = onPress;
  });

  useEffect(() => {
    if (!active) return;
    const check = (event: PointerEvent) => {
      if (event.target instanceof Node && !element.current?.contains(event.target)) latest.current();
    };
    document.addEventListener('pointerdown', check, true);
    return () => document.removeEventListener('pointerdown', check, true);
  }, [active, element]);
}
