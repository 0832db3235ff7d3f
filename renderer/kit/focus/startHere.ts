import { giveBackLater, lastKeyboard } from './lastKeyboard';

/**
 * For the `ref` of the element that the keyboard starts from when its dialog, menu or form opens. What opened it gets
 * the keyboard back when it goes.
 */
export function startHere(element: HTMLElement | null): () => void {
  const opener = lastKeyboard();
  // A menu is shown, and takes a focus, only after its content is drawn.
  queueMicrotask(() => {
    element?.focus({ preventScroll: true });
    // As the Tab key leaves it: what is typed takes the place of a short text, but never of a note.
    if (element instanceof HTMLInputElement) element.select();
  });
  return () => giveBackLater(opener);
}
