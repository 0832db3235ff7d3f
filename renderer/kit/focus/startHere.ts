import { focusByTab } from './focusByTab';
import { giveBackLater, lastKeyboard } from './lastKeyboard';

/**
 * For the `ref` of the element that the keyboard starts from when its dialog, menu or form opens. What opened it gets
 * the keyboard back when it goes.
 */
export function startHere(element: HTMLElement | null): () => void {
  const opener = lastKeyboard();
  // A menu is shown, and takes a focus, only after its content is drawn.
  queueMicrotask(() => focusByTab(element, { preventScroll: true }));
  return () => giveBackLater(opener);
}
