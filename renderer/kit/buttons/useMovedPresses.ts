import { useEffect } from 'react';
import { controlAt } from './controlAt';
import { isStill } from './isStill';

/**
 * A press counts for what it fell on, also when that has moved away before the button is let go: the press may have
 * ended the entry in a box, and what is saved of it changes the page around. The browser would give the click to neither.
 */
export function useMovedPresses(): void {
  useEffect(() => {
    let press: { control: Element | null; x: number; y: number } | null = null;
    const begin = ({ target, x, y }: PointerEvent) => {
      press = { control: controlAt(target), x, y };
    };
    const end = (event: MouseEvent) => {
      // The keyboard's clicks count none.
      if (event.detail === 0 || !press) return;
      const { control } = press;
      const isPress = isStill(press, event);
      press = null;
      if (!isPress || !control?.isConnected || controlAt(event.target) === control) return;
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
