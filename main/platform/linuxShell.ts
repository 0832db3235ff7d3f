/*
 * Hands links, files and folders alike to xdg-open; a file is shown by opening the folder that
 * holds it.
 */
import { dirname } from 'node:path';
import type { SystemShell } from './host';
import { type StartProgram, startProgram } from './startProgram';

export function linuxShell(start: StartProgram = startProgram): SystemShell {
  const open = (target: string) => start('xdg-open', [target]);
  return { openLink: open, openFile: open, openFolder: open, showInFolder: (path) => open(dirname(path)) };
}
