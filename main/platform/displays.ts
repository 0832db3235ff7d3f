/*
 * Asks the page for the screens it knows and turns the answer into displays. The answer arrives as
 * unknown data, so each field is checked and falls back to a plain value instead of failing.
 */
import type { CDPSession } from 'puppeteer-core';
import { isFiniteNumber, isRecord } from '../../shared/checks';
import { askPage } from './askPage';
import type { Display, Rectangle } from './host';

/** The displays in the system's order. */
export async function listDisplays(session: CDPSession): Promise<Display[]> {
  const found = await askPage(session, 'window-management', SCREENS);
  return Array.isArray(found) ? found.filter(isRecord).map(displayOf) : [];
}

/**
 * Evaluated in the page as text, so it can use nothing from this module. The order of the four
 * numbers must match the one in `rectangleOf`.
 */
const SCREENS = `getScreenDetails().then(({ screens }) => screens.map((screen) => ({
  label: screen.label,
  primary: screen.isPrimary,
  bounds: [screen.left, screen.top, screen.width, screen.height],
  workArea: [screen.availLeft, screen.availTop, screen.availWidth, screen.availHeight],
})))`;

function displayOf(screen: Record<string, unknown>, index: number): Display {
  return {
    id: String(index + 1),
    name: typeof screen.label === 'string' ? screen.label : '',
    bounds: rectangleOf(screen.bounds),
    workArea: rectangleOf(screen.workArea),
    primary: screen.primary === true,
  };
}

/**
 * No list gives a rectangle of zeros, and [0, 0, 1920] gets the height 0.
 */
function rectangleOf(value: unknown): Rectangle {
  const [x = 0, y = 0, width = 0, height = 0] = Array.isArray(value) ? value.filter(isFiniteNumber) : [];
  return { x, y, width, height };
}
