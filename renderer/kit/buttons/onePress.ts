import type { MouseEvent } from 'react';

/**
 * For a button whose press takes its own row away at once, or moves it in a sorted list: the second half of a double
 * press would act on the row that comes in its place.
 */
export function onePress(act: () => unknown): (event: MouseEvent) => void {
  return ({ detail }) => {
    if (detail < 2) act();
  };
}
