/** Scrolls to the element, smoothly unless Windows asks for less motion. What is higher than the page's room shows its top. */
export function showInMiddle(element: HTMLElement): void {
  const calm = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
  const area = element.closest('main') ?? document.documentElement;
  const keptFree = Number.parseFloat(getComputedStyle(area).scrollPaddingBottom) || 0;
  const block = element.offsetHeight > area.clientHeight - keptFree ? 'start' : 'center';
  element.scrollIntoView({ block, behavior: calm ? 'auto' : 'smooth' });
}
