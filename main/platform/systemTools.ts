import type { Rectangle, SystemDialogs, SystemShell } from './host';
import { linuxDialogs } from './linuxDialogs';
import { linuxShell } from './linuxShell';
import { keepOnTopLinux } from './linuxWindow';
import { windowsDialogs } from './windowsDialogs';
import { windowsShell } from './windowsShell';
import { displayPixelsWindows, identifyDisplaysWindows, keepOnTopWindows } from './windowsWindow';

/** What the browser can't do and the system's own programs can. */
export type SystemTools = {
  dialogs: SystemDialogs;
  shell: SystemShell;
  keepOnTop(processId: number, onTop: boolean): Promise<void>;
  /** The displays' bounds in screen pixels, by their places; none where they are what the browser answers. */
  displayPixels(): Promise<Rectangle[]>;
  /** Shows a number on each display for a moment, by their places. */
  identifyDisplays(numbers: readonly number[]): Promise<void>;
};

export type ShownWindow = { processId: number | null; onTop: boolean };

/** `shownWindow` answers the window that the dialogs belong to, as it is at the moment. */
export function systemTools(shownWindow: () => ShownWindow): SystemTools {
  if (process.platform === 'win32') {
    return {
      dialogs: windowsDialogs(() => shownWindow().processId),
      shell: windowsShell(),
      keepOnTop: keepOnTopWindows,
      displayPixels: displayPixelsWindows,
      identifyDisplays: identifyDisplaysWindows,
    };
  }
  return {
    dialogs: linuxDialogs(async (show) => {
      const { processId, onTop } = shownWindow();
      if (processId === null || !onTop) return show();
      // Such a dialog can't be tied to its window, which would cover it.
      await keepOnTopLinux(processId, false);
      try {
        return await show();
      } finally {
        await keepOnTopLinux(processId, true);
      }
    }),
    shell: linuxShell(),
    keepOnTop: keepOnTopLinux,
    displayPixels: async () => [],
    // Only Sierra Chart's machine has displays to tell apart, and that runs Windows.
    identifyDisplays: async () => {},
  };
}
