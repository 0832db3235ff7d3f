/** Scrolls to the element, smoothly unless Windows asks for less motion. What is higher than the window shows its top. */
export function showInMiddle(element: HTMLElement): void {
  const calm = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
  const block = element.offsetHeight > window.innerHeight ? 'start' : 'center';
  element.scrollIntoView({ block, behavior: calm ? 'auto' : 'smooth' });
}
