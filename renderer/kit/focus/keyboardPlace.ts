import { focusPage, focusPlace } from './focusPlace';
import { focusWindow } from './focusWindow';

/** Where the keyboard was: remembered while it is there, since what has gone no longer says where it stood. */
export type KeyboardPlace = {
  element: Element | null;
  /** Gives the keyboard back to the element, or to its place once it has gone. */
  giveBack(): void;
  /** Gives the keyboard to the place even while the element is there. */
  giveToPlace(): void;
};

/**
 * The place of what goes is the row that comes in its stead, else what is around it. A key pressed once more does
 * nothing there, so it is never a control, nor a row that answers Enter itself.
 */
export function keyboardPlace(element: Element | null): KeyboardPlace {
  const path: { part: Element; next: Element | null }[] = [];
  for (let part = element; part; part = part.parentElement) path.push({ part, next: part.nextElementSibling });

  const giveToPlace = () => {
    const around = path.findIndex(({ part }, depth) => depth > 0 && part.isConnected);
    const gone = path[around - 1];
    // A control has no row of its own: what stands beside it is another control.
    const successor = around > 1 && gone?.next?.tagName === gone?.part.tagName ? gone?.next : null;
    const places = [successor, ...path.slice(around).map(({ part }) => part)];
    if (!places.some((place) => place && isPlace(place) && take(place))) focusPage();
  };
  return {
    element,
    giveBack() {
      if (element instanceof HTMLElement && element.isConnected) element.focus({ preventScroll: true });
      if (document.activeElement !== element) giveToPlace();
    },
    giveToPlace,
  };
}

function isPlace(element: Element): element is HTMLElement {
  // Not the head of a box alone: the mark around it would lie on the text below.
  if (!(element instanceof HTMLElement) || element.matches('html, body, header') || element.tabIndex >= 0) return false;
  // What holds nothing any more would have the keyboard without a sign of it.
  const { width, height } = element.getBoundingClientRect();
  return element.isConnected && width > 0 && height > 0;
}

function take(place: HTMLElement): boolean {
  if (!place.matches('[role="dialog"]')) return focusPlace(place);
  focusWindow(place);
  return true;
}
