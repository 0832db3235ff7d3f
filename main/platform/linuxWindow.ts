import { type RunTool, runTool } from './runTool';

/** The X11 id of the window that a process shows, or null when it can't be told. */
export async function windowIdOf(processId: number | null, run: RunTool = runTool): Promise<string | null> {
  if (processId === null) return null;
  try {
    const { output } = await run('wmctrl', ['-lp']);
    const rows = output.split('\n').map((row) => row.split(/\s+/));
    return rows.find(([, , owner]) => owner === String(processId))?.[0] ?? null;
  } catch {
    // Without wmctrl a dialog just has no owner.
    return null;
  }
}

export async function keepOnTopLinux(processId: number, onTop: boolean, run: RunTool = runTool): Promise<void> {
  const id = await windowIdOf(processId, run);
  if (id !== null) await run('wmctrl', ['-i', '-r', id, '-b', `${onTop ? 'add' : 'remove'},above`]);
}
