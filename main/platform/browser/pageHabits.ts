/** Runs in the page before its own scripts: the window is a program's, not a browser's. */
export function pageHabits(
  shortcutKey: (event: KeyboardEvent) => string,
  boundsBinding: string,
  linkBinding: string,
): void {
  const tell = (binding: string, text: string) => {
    const listener: unknown = Reflect.get(window, binding);
    if (typeof listener === 'function') listener(text);
  };

  const editingKeys = new Set(['a', 'c', 'v', 'x', 'y', 'z']);
  /** With Shift: to paste without its look, and to redo. */
  const shiftEditingKeys = new Set(['v', 'z']);
  const browserKeys = new Set(['F1', 'F3', 'F5', 'F6', 'F7', 'F10', 'F12']);
  const browserAltKeys = new Set(['ArrowLeft', 'ArrowRight', 'Home', 'd', 'e', 'f']);

  /** Shift+F10 opens the menu of a text box, as the menu key does. */
  const isMenuKey = ({ key, shiftKey, ctrlKey, altKey, metaKey }: KeyboardEvent) =>
    key === 'F10' && shiftKey && !ctrlKey && !altKey && !metaKey;

  const isBrowserKey = (event: KeyboardEvent) => {
    // Some keyboards and mice have keys for the browser, such as BrowserBack and BrowserRefresh.
    if (browserKeys.has(event.key) || /^Browser/.test(event.key)) return !isMenuKey(event);
    // The browser's task manager.
    if (event.shiftKey && event.key === 'Escape') return true;
    const command = event.ctrlKey || event.metaKey;
    // It closes a tab, and the window with the last one.
    if (command && event.key === 'F4') return true;
    // It asks which browsing data to delete; the trader's preferences are among them.
    if (command && event.shiftKey && event.key === 'Delete') return true;
    // Ctrl with Alt is AltGr, which types characters, as a key alone does. An entry picked from a list sends no key at all.
    if (command === event.altKey) return false;
    const key = shortcutKey(event);
    if (event.altKey) return browserAltKeys.has(event.key) || browserAltKeys.has(key);
    return command && key.length === 1 && !(event.shiftKey ? shiftEditingKeys : editingKeys).has(key);
  };
  // A tick box is an input too, but has no caret.
  const isTextField = (target: EventTarget | null) =>
    (target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement) && target.selectionStart !== null;

  window.addEventListener('keydown', (event) => isBrowserKey(event) && event.preventDefault(), true);
  // Held down, Enter would go on to press whatever the first press has opened or uncovered.
  const dropHeldEnter = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || !event.repeat || event.target instanceof HTMLTextAreaElement) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener('keydown', dropHeldEnter, true);
  window.addEventListener('contextmenu', (event) => isTextField(event.target) || event.preventDefault(), true);

  // The browser undoes across boxes: another one would lose a passage, and take what is typed next.
  const keepOtherBoxes = (event: InputEvent) => {
    if (event.inputType.startsWith('history') && event.target !== document.activeElement) event.preventDefault();
  };
  window.addEventListener('beforeinput', keepOtherBoxes, true);

  // The text size is a setting; the browser's own zoom would go past it.
  window.addEventListener('wheel', (event) => event.ctrlKey && event.preventDefault(), { passive: false });

  // Followed by the browser, a link could open a window with tabs and an address bar, or questions about the site.
  const followLink = (event: MouseEvent) => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (event.defaultPrevented || !link?.href || link.href.startsWith(`${location.href.replace(/#.*/, '')}#`)) return;
    event.preventDefault();
    tell(linkBinding, link.href);
  };
  window.addEventListener('click', followLink);
  window.addEventListener('auxclick', followLink);
  window.open = (address = '') => {
    tell(linkBinding, new URL(address, location.href).href);
    return null;
  };

  // A file let go beside every drop area would be opened in place of the page.
  const refuseFiles = (event: DragEvent) => {
    if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'none';
  };
  window.addEventListener('dragover', refuseFiles);
  window.addEventListener('drop', refuseFiles);

  // No event tells that a window was moved. The pixel ratio tells of the browser's zoom.
  let last = '';
  const tellBounds = () => {
    const now = [screenX, screenY, outerWidth, outerHeight, devicePixelRatio].join();
    if (now === last) return;
    last = now;
    tell(boundsBinding, 'changed');
  };
  window.addEventListener('resize', tellBounds);
  setInterval(tellBounds, 500);
}
