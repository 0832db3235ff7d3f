import { takesText } from './controls/keyStack';

/** Keeps the browser that draws the window from answering as one: no reload, find bar, tools, menu or zoom of its own. */
export function quietBrowser(): void {
  const cancel = (event: Event): void => event.preventDefault();
  window.addEventListener('keydown', (event) => isBrowserKey(event) && cancel(event), { capture: true });
  // In a text field the browser's menu has the spelling suggestions.
  window.addEventListener('contextmenu', (event) => !takesText(event.target) && cancel(event));
  window.addEventListener('wheel', (event) => event.ctrlKey && cancel(event), { passive: false });
  // A file dropped where no control takes it would replace the page.
  for (const kind of ['dragover', 'drop'] as const) {
    window.addEventListener(kind, (event) => {
      if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return;
      event.dataTransfer.dropEffect = 'none';
      event.preventDefault();
    });
  }
}

type KeyPress = Pick<KeyboardEvent, 'key' | 'ctrlKey' | 'metaKey' | 'altKey' | 'shiftKey'>;

// F11 stays: a window may fill the screen. Shift and F10 open the menu of a text field.
const FUNCTION_KEYS = ['F1', 'F3', 'F5', 'F6', 'F7', 'F10', 'F12'];
const HISTORY_KEYS = ['ArrowLeft', 'ArrowRight', 'Home'];
const EDITING_KEYS = ['a', 'c', 'v', 'x', 'y', 'z', 'Backspace', 'Delete', 'Insert'];
const EDITING_KEYS_WITH_SHIFT = ['v', 'z'];
const CURSOR_KEYS = ['ArrowLeft', 'ArrowRight', 'ArrowUp', 'ArrowDown', 'Home', 'End'];

export function isBrowserKey({ key, ctrlKey, metaKey, altKey, shiftKey }: KeyPress): boolean {
  if (ctrlKey || metaKey) {
    // Ctrl and Alt together type characters such as @ on many keyboards.
    if (altKey || CURSOR_KEYS.includes(key)) return false;
    const name = key.length === 1 ? key.toLowerCase() : key;
    return !(shiftKey ? EDITING_KEYS_WITH_SHIFT : EDITING_KEYS).includes(name);
  }
  if (altKey) return HISTORY_KEYS.includes(key);
  return FUNCTION_KEYS.includes(key) && !shiftKey;
}
