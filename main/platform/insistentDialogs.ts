import type { OpenFileOptions, SystemDialogs } from './host';

/**
 * The system's dialogs, of which none stays away without a word: a company's rules or a virus scanner may forbid what
 * shows them. Files are then chosen in the browser's own dialog, and for the others the trader is told. They come one at
 * a time: a second press on the button may come before the first one's dialog covers it.
 */
export function insistentDialogs(
  dialogs: SystemDialogs,
  chooseInBrowser: (options: OpenFileOptions) => Promise<string[]>,
  tell: () => void,
): SystemDialogs {
  let isOpen = false;
  async function show<Answer>(open: () => Promise<Answer>, closed: Answer): Promise<Answer> {
    if (isOpen) return closed;
    isOpen = true;
    try {
      return await open();
    } catch (error) {
      console.error('A dialog was not shown', error);
      tell();
      return closed;
    } finally {
      isOpen = false;
    }
  }
  async function openFiles(options: OpenFileOptions): Promise<string[]> {
    try {
      return await dialogs.openFiles(options);
    } catch (error) {
      console.error("The browser's dialog steps in for the system's", error);
      return chooseInBrowser(options);
    }
  }
  return {
    openFiles: (options) => show(() => openFiles(options), []),
    openFolder: (options) => show(() => dialogs.openFolder(options), null),
    savePath: (options) => show(() => dialogs.savePath(options), null),
  };
}
