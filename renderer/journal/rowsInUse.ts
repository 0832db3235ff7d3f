import { useEffect, useLayoutEffect } from 'react';

/** Who goes from row to row presses the next one sooner than this. */
const REST = 1000;

const lists = new Set<() => void>();
let openMenus = 0;
let rest: ReturnType<typeof setTimeout> | undefined;

/**
 * Whether the trader's hand is in the rows of a table. Until it rests, rows keep their list and their place there:
 * the next press would hit a neighbour.
 */
export function areRowsInUse(): boolean {
  return openMenus > 0 || rest !== undefined;
}

export function noteRowPress(): void {
  clearTimeout(rest);
  rest = setTimeout(letRowsGo, REST);
}

/** Ends it at once, for who asks for another list or another order. */
export function letRowsGo(): void {
  clearTimeout(rest);
  rest = undefined;
  if (openMenus > 0) return;
  for (const lookAgain of lists) lookAgain();
}

/** For the menu of a row's cell: the rows are in use while it is open. */
export function useRowsWhileOpen(): void {
  useEffect(() => {
    openMenus += 1;
    return () => {
      openMenus -= 1;
      noteRowPress();
    };
  }, []);
}

/** Calls back whenever rows may go, for a list that holds some. */
export function useWhenLetGo(holdsSome: boolean, lookAgain: () => void): void {
  // Before the effects that let trades go: a list that is drawn in the same moment would miss it.
  useLayoutEffect(() => {
    if (!holdsSome) return;
    lists.add(lookAgain);
    return () => void lists.delete(lookAgain);
  }, [holdsSome, lookAgain]);
}
