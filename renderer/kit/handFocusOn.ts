/** Before the entry of a list that has the keyboard goes: hands it on to the next entry, or to the one before. */
export function handFocusOn(): void {
  const entry = document.activeElement?.closest('li');
  const neighbour = entry?.nextElementSibling ?? entry?.previousElementSibling;
  neighbour?.querySelector('button')?.focus({ preventScroll: true });
}
