/** The height that a page keeps free at its lower edge for the round add button. */
export function buttonRoom(area: Element): number {
  return Number.parseFloat(getComputedStyle(area).scrollPaddingBottom) || 0;
}
