const STOPS = 'a[href], button, input, select, textarea, [tabindex]';

/** What the Tab key reaches inside an element, in order. */
export function stopsIn(element: ParentNode): HTMLElement[] {
  return [...element.querySelectorAll<HTMLElement>(STOPS)].filter(
    (stop) => stop.tabIndex >= 0 && !stop.matches(':disabled, [inert] *, [inert]') && stop.checkVisibility(),
  );
}
