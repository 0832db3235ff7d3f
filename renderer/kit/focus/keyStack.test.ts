/*
 * Drives the stack of key layers through openLayer alone, without drawing a component: a bare
 * EventTarget takes the place of the window and gets keydown events by hand. The tests open layers
 * at chosen places, then read the onEscape and onNext spies and whether a press was answered. The
 * stack is module state that outlives a test, so each test closes what it opened.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { type KeyLayer, openLayer } from './keyStack';

class Field extends EventTarget {
  type = 'text';
}

let page: EventTarget;
beforeEach(() => {
  page = new EventTarget();
  // The listener goes to whatever window is when the first layer opens, so a new page hears keys
  // only if the stack was empty.
  vi.stubGlobal('window', page);
  vi.stubGlobal('HTMLElement', class {});
  vi.stubGlobal('HTMLInputElement', Field);
  vi.stubGlobal('HTMLTextAreaElement', class {});
  vi.stubGlobal('HTMLSelectElement', class {});
});

function press(key: string, target: EventTarget = page): boolean {
  // Without cancelable, preventDefault would do nothing and press would answer false for every
  // key.
  const event = Object.assign(new Event('keydown', { cancelable: true }), { key });
  // Dispatching sets the target to the page; an own property hides that, so takesText sees the
  // field.
  Object.defineProperty(event, 'target', { value: target });
  page.dispatchEvent(event);
  return event.defaultPrevented;
}

function layer(place: number, options?: Omit<KeyLayer, 'onEscape'>) {
  const onEscape = vi.fn();
  return { onEscape, close: openLayer(place, { current: { onEscape, ...options } }) };
}

it('closes what was opened last, then what is under it', () => {
  // Listening in another order than they were opened in, as parents do.
  const menu = layer(2);
  const popup = layer(1);
  press('Escape');
  expect([menu.onEscape, popup.onEscape].map((closed) => closed.mock.calls.length)).toEqual([1, 0]);
  menu.close();
  // Escape is answered before takesText is asked, so it works from a field too.
  press('Escape', new Field());
  expect(popup.onEscape).toHaveBeenCalledOnce();
  popup.close();
});

it('steps with the arrow keys, but not in a field nor under a menu', () => {
  const onNext = vi.fn();
  const popup = layer(1, { steps: { onNext } });
  expect(press('ArrowRight', new Field())).toBe(false);
  expect(onNext).not.toHaveBeenCalled();
  expect(press('ArrowRight')).toBe(true);
  expect(onNext).toHaveBeenCalledOnce();
  // The end of the list still keeps the page from scrolling.
  expect(press('ArrowLeft')).toBe(true);

  const menu = layer(2);
  expect(press('ArrowRight')).toBe(false);
  expect(onNext).toHaveBeenCalledOnce();
  menu.close();
  popup.close();
});

it('closes a menu when a dialog opens over it, but not when the menu opened later', () => {
  const popup = layer(1);
  const menu = layer(2, { isMenu: true });
  expect(menu.onEscape).not.toHaveBeenCalled();
  const dialog = layer(3);
  expect(menu.onEscape).toHaveBeenCalledOnce();
  expect(popup.onEscape).not.toHaveBeenCalled();
  // A menu skips closeMenus when it opens, so the dialog at place 3 stays.
  const menuInDialog = layer(4, { isMenu: true });
  expect(dialog.onEscape).not.toHaveBeenCalled();
  for (const one of [menuInDialog, dialog, menu, popup]) one.close();
});
