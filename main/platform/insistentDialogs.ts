import type { OpenFileOptions, SystemDialogs } from './host';

/**
 * The system's dialogs, of which none stays away without a word: a company's rules or a virus scanner may forbid what
 * shows them. Files are then chosen in the browser's own dialog, and for the others the trader is told.
 */
export function insistentDialogs(
  dialogs: SystemDialogs,
  chooseInBrowser: (options: OpenFileOptions) => Promise<string[]>,
  tell: () => void,
): SystemDialogs {
  async function shown<Answer>(dialog: Promise<Answer>, closed: Answer): Promise<Answer> {
    try {
      return await dialog;
    } catch (error) {
      console.error('A dialog was not shown', error);
      tell();
      return closed;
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
    openFiles: (options) => shown(openFiles(options), []),
    openFolder: (options) => shown(dialogs.openFolder(options), null),
    savePath: (options) => shown(dialogs.savePath(options), null),
  };
}
