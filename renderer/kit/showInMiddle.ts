import { buttonRoom } from './buttonRoom';
import { scrollMotion } from './display/lessMotion';

/** Scrolls to the element. What is higher than the page's room shows its top. */
export function showInMiddle(element: HTMLElement): void {
  const area = element.closest('main') ?? document.documentElement;
  const block = element.offsetHeight > area.clientHeight - buttonRoom(area) ? 'start' : 'center';
  element.scrollIntoView({ block, behavior: scrollMotion() });
}
