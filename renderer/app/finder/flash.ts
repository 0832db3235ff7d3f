import { showInMiddle } from '../../kit/showInMiddle';
import { settingPlace } from '../../settings/settingPlace';
import { BOX_BODY_ATTRIBUTE, FIND_ATTRIBUTE } from './pageParts';

export type Locate = () => HTMLElement | null;

const WAIT_MS = 2500;
const STEP_MS = 60;
const FLASH_MS = 2400;

let stopWaiting = (): void => {};

/**
 * Lights the element as soon as its page shows it, and answers whether it did. A newer call ends an older one, which
 * then never answers.
 */
export function flashWhenShown(locate: Locate): Promise<boolean> {
  stopWaiting();
  return new Promise((resolve) => {
    const start = performance.now();
    let timer = 0;
    const look = (): void => {
      const element = locate();
      if (element === null && performance.now() - start <= WAIT_MS) {
        timer = window.setTimeout(look, STEP_MS);
        return;
      }
      if (element !== null) flashElement(element);
      resolve(element !== null);
    };
    const frame = requestAnimationFrame(look);
    stopWaiting = () => {
      cancelAnimationFrame(frame);
      window.clearTimeout(timer);
    };
  });
}

/** Scrolls to the element and lights it for a moment. */
function flashElement(element: HTMLElement): void {
  showInMiddle(element);

  const body = element.querySelector<HTMLElement>(`:scope > [${BOX_BODY_ATTRIBUTE}]`);
  const lit = body ?? element;
  unlight(lit);
  if (body?.firstElementChild) {
    lit.style.setProperty('--flash-radius', getComputedStyle(body.firstElementChild).borderRadius);
  }
  // Reading a measure ends the old flash for good, so that the new one starts from the beginning.
  void lit.offsetWidth;
  lit.dataset.flash = '';
  flashes.set(
    lit,
    window.setTimeout(() => unlight(lit), FLASH_MS),
  );
}

const flashes = new WeakMap<HTMLElement, number>();

function unlight(element: HTMLElement): void {
  window.clearTimeout(flashes.get(element));
  delete element.dataset.flash;
  element.style.removeProperty('--flash-radius');
}

export function byFindKey(key: string): Locate {
  // An empty place holds a figure that has nothing to show: the return, in R. An empty box is about to be filled, which
  // may move it.
  const filled = `:not(:empty, :has(> [${BOX_BODY_ATTRIBUTE}]:empty))`;
  return () => document.querySelector<HTMLElement>(`[${FIND_ATTRIBUTE}="${CSS.escape(key)}"]${filled}`);
}

export function bySettingName(name: string): Locate {
  return () => settingPlace(name);
}
