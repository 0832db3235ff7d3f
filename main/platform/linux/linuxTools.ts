import { dirname } from 'node:path';
import type { SystemShell } from '../host';
import { runTool } from '../runTool';
import { startProgram } from '../startProgram';
import type { ShownWindow, SystemTools } from '../systemTools';
import { linuxDialogs } from './linuxDialogs';

export function linuxTools(shownWindow: () => ShownWindow): SystemTools {
  return {
    dialogs: linuxDialogs(async (show) => {
      const { processId, onTop } = shownWindow();
      if (processId === null || !onTop) return show();
      // Such a dialog can't be tied to its window, which would cover it.
      await keepOnTop(processId, false);
      try {
        return await show();
      } finally {
        await keepOnTop(processId, true);
      }
    }),
    shell: SHELL,
    isMonthFirst: async () => (await runTool('locale', ['d_fmt'])).output.startsWith('%m'),
    keepOnTop,
    // Only Windows has an installed program.
    claimTaskBarButton: async () => {},
    displayPixels: async () => [],
    // Only Sierra Chart's machine has displays to tell apart, and that runs Windows.
    identifyDisplays: async () => {},
  };
}

const open = (target: string) => startProgram('xdg-open', [target]);
const SHELL: SystemShell = {
  openLink: open,
  openFile: open,
  openFolder: open,
  showInFolder: (path) => open(dirname(path)),
};

async function keepOnTop(processId: number, onTop: boolean): Promise<void> {
  const { output } = await runTool('wmctrl', ['-lp']);
  const rows = output.split('\n').map((row) => row.split(/\s+/));
  const id = rows.find(([, , owner]) => owner === String(processId))?.[0];
  if (id !== undefined) await runTool('wmctrl', ['-i', '-r', id, '-b', `${onTop ? 'add' : 'remove'},above`]);
}
