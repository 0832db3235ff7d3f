/**
 * Gives the keyboard to the page as a whole, when nothing on it has a better claim: keys scroll it, and Tab goes on from
 * its top.
 */
export function focusPage(): void {
  const page = document.querySelector('main');
  if (!page) return;
  page.tabIndex = -1;
  page.focus({ preventScroll: true });
  // For that moment only: a press beside the controls of a menu would otherwise take the focus out of it.
  page.addEventListener('blur', () => page.removeAttribute('tabindex'), { once: true });
}
