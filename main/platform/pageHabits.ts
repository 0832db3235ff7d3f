/** Runs in the page before its own scripts: the window is a program's, not a browser's. */
export function pageHabits(boundsBinding: string): void {
  const editingKeys = new Set(['a', 'c', 'v', 'x', 'y', 'z']);
  const browserKeys = new Set(['F1', 'F3', 'F5', 'F6', 'F7', 'F10', 'F12', 'BrowserBack', 'BrowserForward']);
  const browserAltKeys = new Set(['ArrowLeft', 'ArrowRight', 'Home', 'd', 'e', 'f']);

  const isBrowserKey = (event: KeyboardEvent) => {
    if (browserKeys.has(event.key)) return true;
    const command = event.ctrlKey || event.metaKey;
    // Ctrl with Alt is AltGr, which types characters.
    if (command && event.altKey) return false;
    const key = event.key.toLowerCase();
    if (event.altKey) return browserAltKeys.has(event.key) || browserAltKeys.has(key);
    return command && key.length === 1 && !editingKeys.has(key);
  };
  const isTextField = (target: EventTarget | null) =>
    target instanceof Element && target.closest('input, textarea, [contenteditable="true"]') !== null;

  window.addEventListener('keydown', (event) => isBrowserKey(event) && event.preventDefault(), true);
  window.addEventListener('contextmenu', (event) => isTextField(event.target) || event.preventDefault(), true);

  // A file let go beside every drop area would be opened in place of the page.
  const refuseFiles = (event: DragEvent) => {
    if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return;
    event.preventDefault();
    event.dataTransfer.dropEffect = 'none';
  };
  window.addEventListener('dragover', refuseFiles);
  window.addEventListener('drop', refuseFiles);

  // No event tells that a window was moved.
  let last = '';
  const tellBounds = () => {
    const now = [screenX, screenY, outerWidth, outerHeight].join();
    if (now === last) return;
    last = now;
    const tell: unknown = Reflect.get(window, boundsBinding);
    if (typeof tell === 'function') tell('changed');
  };
  window.addEventListener('resize', tellBounds);
  setInterval(tellBounds, 500);
}
