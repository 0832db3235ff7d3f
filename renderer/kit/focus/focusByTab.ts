/**
 * Gives an element the keyboard as the Tab key does: what is typed takes the place of a short text, but never of a note.
 */
export function focusByTab(element: HTMLElement | null | undefined, options?: FocusOptions): void {
  element?.focus(options);
  if (element instanceof HTMLInputElement) element.select();
}
