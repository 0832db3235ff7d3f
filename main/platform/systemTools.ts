import type { Rectangle, SystemDialogs, SystemShell } from './host';
import { linuxDialogs } from './linuxDialogs';
import { linuxShell } from './linuxShell';
import { keepOnTopLinux, windowIdOf } from './linuxWindow';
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

/** `ownerProcess` answers the process whose window the dialogs belong to. */
export function systemTools(ownerProcess: () => number | null): SystemTools {
  if (process.platform === 'win32') {
    return {
      dialogs: windowsDialogs(ownerProcess),
      shell: windowsShell(),
      keepOnTop: keepOnTopWindows,
      displayPixels: displayPixelsWindows,
      identifyDisplays: identifyDisplaysWindows,
    };
  }
  return {
    dialogs: linuxDialogs(() => windowIdOf(ownerProcess())),
    shell: linuxShell(),
    keepOnTop: keepOnTopLinux,
    displayPixels: async () => [],
    // Only Sierra Chart's machine has displays to tell apart, and that runs Windows.
    identifyDisplays: async () => {},
  };
}
