/*
 * Gathers the Windows implementations of the system tools in one object. The shown window is
 * looked up whenever a dialog needs its owner, not once at the start, so the dialog belongs to the
 * window of that moment.
 */
import type { ShownWindow, SystemTools } from '../systemTools';
import { isMonthFirstWindows } from './regionalFormat';
import { claimTaskBarButtonWindows } from './taskBarButton';
import { windowsDialogs } from './windowsDialogs';
import { windowsShell } from './windowsShell';
import { displayPixelsWindows, identifyDisplaysWindows, keepOnTopWindows } from './windowsWindow';

export function windowsTools(shownWindow: () => ShownWindow): SystemTools {
  return {
    dialogs: windowsDialogs(() => shownWindow().processId),
    shell: windowsShell(),
    isMonthFirst: isMonthFirstWindows,
    keepOnTop: keepOnTopWindows,
    claimTaskBarButton: claimTaskBarButtonWindows,
    displayPixels: displayPixelsWindows,
    identifyDisplays: identifyDisplaysWindows,
  };
}
