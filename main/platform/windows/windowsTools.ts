import type { ShownWindow, SystemTools } from '../systemTools';
import { windowsDialogs } from './windowsDialogs';
import { windowsShell } from './windowsShell';
import { displayPixelsWindows, identifyDisplaysWindows, keepOnTopWindows } from './windowsWindow';

export function windowsTools(shownWindow: () => ShownWindow): SystemTools {
  return {
    dialogs: windowsDialogs(() => shownWindow().processId),
    shell: windowsShell(),
    keepOnTop: keepOnTopWindows,
    displayPixels: displayPixelsWindows,
    identifyDisplays: identifyDisplaysWindows,
  };
}
