import { stat } from 'node:fs/promises';
import { resolve } from 'node:path';
import type { SystemShell } from './host';

/** The path of a folder can come with someone else's backup, and the system starts the program that stands there. */
export function foldersOnly(shell: SystemShell): SystemShell {
  return {
    ...shell,
    async openFolder(path) {
      const folder = resolve(path);
      if (!(await stat(folder)).isDirectory()) throw new Error(`${path} is no folder.`);
      await shell.openFolder(folder);
    },
  };
}
