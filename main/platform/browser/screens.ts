import type { CDPSession } from 'puppeteer-core';
import { isFiniteNumber, isRecord } from '../../../shared/values/checks';
import type { Rectangle } from '../host';
import { askPage } from './askPage';

/** A display in the measure that windows are placed by; its work area is what the task bars leave. */
type Screen = { name: string; primary: boolean; bounds: Rectangle; workArea: Rectangle };

/** The displays in the system's order. */
export async function listScreens(session: CDPSession): Promise<Screen[]> {
  const found = await askPage(session, 'window-management', SCREENS);
  return Array.isArray(found) ? found.filter(isRecord).map(screenOf) : [];
}

/** The work area of the display that the window is on, or nearest to. */
export async function ownWorkArea(session: CDPSession): Promise<Rectangle> {
  const { result } = await session.send('Runtime.evaluate', { expression: WORK_AREA, returnByValue: true });
  return rectangleOf(result.value);
}

const WORK_AREA = '[screen.availLeft, screen.availTop, screen.availWidth, screen.availHeight]';

const SCREENS = `getScreenDetails().then(({ screens }) => screens.map((screen) => ({
  label: screen.label,
  primary: screen.isPrimary,
  bounds: [screen.left, screen.top, screen.width, screen.height],
  workArea: ${WORK_AREA},
})))`;

function screenOf(screen: Record<string, unknown>): Screen {
  return {
    name: typeof screen.label === 'string' ? screen.label : '',
    bounds: rectangleOf(screen.bounds),
    workArea: rectangleOf(screen.workArea),
    primary: screen.primary === true,
  };
}

/**
 * The place of each screen among all of them, from left to right and then from top to bottom: the one thing that holds
 * in every measure.
 */
export function inPlaceOrder<Placed extends { bounds: Rectangle }>(screens: readonly Placed[]): Placed[] {
  return screens.toSorted((a, b) => a.bounds.x - b.bounds.x || a.bounds.y - b.bounds.y);
}

function rectangleOf(value: unknown): Rectangle {
  const [x = 0, y = 0, width = 0, height = 0] = Array.isArray(value) ? value.filter(isFiniteNumber) : [];
  return { x, y, width, height };
}
