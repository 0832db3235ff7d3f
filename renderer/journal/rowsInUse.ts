import { useEffect, useLayoutEffect } from 'react';
import { HAND_REST } from '../kit/buttons/handRest';

/** The lists that hold rows, and whether new ones wait there. */
const lists = new Map<() => void, boolean>();
let openMenus = 0;
let rest: ReturnType<typeof setTimeout> | undefined;
/** The row that the last press came to, if by key. */
let keyed: Element | null = null;

/**
 * Whether the trader's hand is in the rows of a table. Until it rests, rows keep their list and their place there:
 * the next press would hit a neighbour.
 */
export function areRowsInUse(): boolean {
  return openMenus > 0 || rest !== undefined;
}

/** Takes the row that was pressed by key, null for the mouse, and nothing for what follows, as a menu closing. */
export function noteRowPress(row = keyed): void {
  keyed = row;
  clearTimeout(rest);
  rest = setTimeout(() => (isHeldByKey() ? noteRowPress() : letRowsGo()), HAND_REST);
}

/** A hand on its way to the next row doesn't rest either. */
export function noteRowMove(): void {
  if (rest !== undefined) noteRowPress(null);
}

/** Who works by key alone goes on from the row that was changed: the arrow keys would lead nowhere once it has gone. */
function isHeldByKey(): boolean {
  return keyed?.matches(':focus-within') === true && ![...lists.values()].includes(true);
}

/** Ends it at once, for who asks for another list or another order. */
export function letRowsGo(): void {
  clearTimeout(rest);
  rest = undefined;
  if (openMenus > 0) return;
  for (const lookAgain of lists.keys()) lookAgain();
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

/** Calls back whenever rows may go, for a list that holds some; `newWait` when others aren't listed until then. */
export function useWhenLetGo(holdsSome: boolean, lookAgain: () => void, newWait = false): void {
  // Before the effects that let trades go: a list that is drawn in the same moment would miss it.
  useLayoutEffect(() => {
    if (!holdsSome) return;
    lists.set(lookAgain, newWait);
    return () => void lists.delete(lookAgain);
  }, [holdsSome, lookAgain, newWait]);
}
