/** For the `ref` of the element that the keyboard starts from when its dialog, menu or form opens. */
export function startHere(element: HTMLElement | null): void {
  // A menu is shown, and takes a focus, only after its content is drawn.
  if (element) queueMicrotask(() => element.focus({ preventScroll: true }));
}
