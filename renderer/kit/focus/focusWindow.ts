import { focusPlace } from './focusPlace';

/** Gives the keyboard to a dialog or panel: to the largest part of it that scrolls, so that PageDown reads on at once. */
export function focusWindow(element: HTMLElement): void {
  const [largest] = scrollersIn(element).sort((a, b) => areaOf(b) - areaOf(a));
  focusPlace(largest ?? element, 'window');
}

/** The outermost ones: a long list is not looked through. */
function scrollersIn(element: HTMLElement): HTMLElement[] {
  if (element instanceof HTMLTextAreaElement) return [];
  if (/auto|scroll/.test(getComputedStyle(element).overflowY)) return [element];
  return [...element.children].flatMap((child) => (child instanceof HTMLElement ? scrollersIn(child) : []));
}

function areaOf({ clientWidth, clientHeight }: HTMLElement): number {
  return clientWidth * clientHeight;
}
