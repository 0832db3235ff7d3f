import type { KeyboardEvent } from 'react';
import { takesText } from './keyStack';
import { nearestTowards } from './nearestTowards';

/** For the `onKeyDown` of a grid: an arrow key leads on to the nearest control of the same kind that lies that way. */
export function moveByArrow(event: KeyboardEvent<HTMLElement>): void {
  const { key, target, currentTarget, ctrlKey, altKey, metaKey } = event;
  if (event.defaultPrevented || ctrlKey || altKey || metaKey || takesText(target)) return;
  // A menu that a cell has opened lies outside the grid, or floats above it.
  if (!(target instanceof HTMLElement) || !currentTarget.contains(target) || target.closest('[popover]')) return;
  const stops = [...currentTarget.querySelectorAll<HTMLElement>(target.tagName)].filter(
    (stop) => !stop.matches(':disabled') && (stop.tabIndex >= 0 || stop.matches('button')),
  );
  const places = stops.map((stop) => stop.getBoundingClientRect());
  const next = stops[nearestTowards(key, target.getBoundingClientRect(), places)];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
