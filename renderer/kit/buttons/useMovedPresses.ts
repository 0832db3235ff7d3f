import { useEffect } from 'react';
import { controlAt } from './controlAt';

/** A hand that only presses keeps the pointer within so many pixels. */
const STILL = 3;

/**
 * A press counts for what it fell on, also when that has moved away before the button is let go: the press may have
 * ended the entry in a box, and what is saved of it changes the page around. The browser would give the click to neither.
 */
export function useMovedPresses(): void {
  useEffect(() => {
    let press: { control: Element | null; x: number; y: number } | null = null;
    const begin = ({ target, clientX, clientY }: PointerEvent) => {
      press = { control: controlAt(target), x: clientX, y: clientY };
    };
    const end = (event: MouseEvent) => {
      // The keyboard's clicks count none.
      if (event.detail === 0 || !press) return;
      const { control, x, y } = press;
      press = null;
      const isStill = Math.hypot(event.clientX - x, event.clientY - y) <= STILL;
      if (!isStill || !control?.isConnected || controlAt(event.target) === control) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      control.dispatchEvent(new MouseEvent('click', event));
    };
    window.addEventListener('pointerdown', begin, true);
    window.addEventListener('click', end, true);
    return () => {
      window.removeEventListener('pointerdown', begin, true);
      window.removeEventListener('click', end, true);
    };
  }, []);
}
