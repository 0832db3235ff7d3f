import type { MouseEvent } from 'react';

/**
 * For a button whose press adds a row, or takes its own away at once or moves it in a sorted list, while other rows may
 * name theirs alike: the second click of a double click would be taken for another press of the same button.
 */
export function onePress(act: () => unknown): (event: MouseEvent) => void {
  return ({ detail }) => {
    if (detail < 2) act();
  };
}
