import { type RefObject, useLayoutEffect } from 'react';

/** Keeps the keyboard from the page, its round button and the pop-ups opened before this one, while they lie under it. */
export function useCoverPage(popup: RefObject<HTMLElement | null>): void {
  useLayoutEffect(() => {
    const covered = [...document.querySelectorAll('main, [data-under-popups]')].filter(
      (other) => !other.contains(popup.current) && !other.hasAttribute('inert'),
    );
    for (const element of covered) element.toggleAttribute('inert', true);
    return () => {
      for (const element of covered) element.removeAttribute('inert');
    };
  }, [popup]);
}
