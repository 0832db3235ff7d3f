import type { Rectangle, SystemDialogs, SystemShell } from './host';
import { linuxTools } from './linux/linuxTools';
import { windowsTools } from './windows/windowsTools';

/** What the browser can't do and the system's own programs can. */
export type SystemTools = {
  dialogs: SystemDialogs;
  shell: SystemShell;
  /** Whether its short dates begin with the month. */
  isMonthFirst(): Promise<boolean>;
  keepOnTop(processId: number, onTop: boolean): Promise<void>;
  /** Makes the window's button on the task bar the installed program's, not the browser's. */
  claimTaskBarButton(processId: number): Promise<void>;
  /** The displays' bounds in screen pixels, by their places; none where they are what the browser answers. */
  displayPixels(): Promise<Rectangle[]>;
  /** Shows a number on each display for a moment, by their places. */
  identifyDisplays(numbers: readonly number[]): Promise<void>;
};

export type ShownWindow = { processId: number | null; onTop: boolean };

/** `shownWindow` answers the window that the dialogs belong to, as it is at the moment. */
export function systemTools(shownWindow: () => ShownWindow): SystemTools {
  return process.platform === 'win32' ? windowsTools(shownWindow) : linuxTools(shownWindow);
}
