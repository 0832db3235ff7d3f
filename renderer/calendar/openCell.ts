import type { KeyboardEvent, MouseEvent } from 'react';

/** Lets a whole cell be pressed, by pointer and by key, around the controls that it holds. */
export function openCell(open: () => void) {
  return {
    onClick: (event: MouseEvent) => {
      if (!(event.target instanceof Element && event.target.closest('button'))) open();
    },
    onKeyDown: (event: KeyboardEvent) => {
      if (event.target !== event.currentTarget || (event.key !== 'Enter' && event.key !== ' ')) return;
      event.preventDefault();
      open();
    },
  };
}
