/**
 * For the `ref` of an element with `popover="manual"`: it floats above everything, so that no card or scrolling list
 * cuts it off, and goes when it is no longer drawn.
 */
export function showOnTop(element: HTMLElement | null): void {
  element?.showPopover();
}
