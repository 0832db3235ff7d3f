/**
 * Gives the keyboard to a row or box in place of a control: keys scroll it, Enter does nothing, and Tab goes on from
 * there. Says whether it took it; what isn't shown can't. A `window` is what scrolls, seen to its edges.
 */
export function focusPlace(place: HTMLElement, look: 'row' | 'window' = 'row'): boolean {
  const isPrepared = place.hasAttribute('tabindex');
  if (!isPrepared) place.tabIndex = -1;
  place.dataset.place = look;
  place.focus({ preventScroll: true });
  whenLeft(place, () => {
    delete place.dataset.place;
    // A press beside the controls in it would otherwise take the focus out of them.
    if (!isPrepared) place.removeAttribute('tabindex');
  });
  return document.activeElement === place;
}

/** The page as a whole, when nothing on it has a better claim. */
export function focusPage(): void {
  const page = document.querySelector('main');
  if (page) focusPlace(page, 'window');
}

function whenLeft(place: HTMLElement, act: () => void): void {
  const look = () => {
    // The whole program was left, and comes back to where it was.
    if (document.activeElement === place) return;
    place.removeEventListener('blur', look);
    act();
  };
  place.addEventListener('blur', look);
  // It may not have taken it.
  look();
}
