/*
 * Finds the first window that wmctrl lists for a process and adds or removes its above state;
 * without one, nothing changes.
 */
import { type RunTool, runTool } from './runTool';

export async function keepOnTopLinux(processId: number, onTop: boolean, run: RunTool = runTool): Promise<void> {
  const { output } = await run('wmctrl', ['-lp']);
  const rows = output.split('\n').map((row) => row.split(/\s+/));
  const id = rows.find(([, , owner]) => owner === String(processId))?.[0];
  if (id !== undefined) await run('wmctrl', ['-i', '-r', id, '-b', `${onTop ? 'add' : 'remove'},above`]);
}
