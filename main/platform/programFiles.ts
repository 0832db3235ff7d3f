import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';

/** The folder that the program lies in, whether it runs from its sources or as built. */
export const PROGRAM_FOLDER = folderWithPackage(import.meta.dirname);

/** The back end of an installed program is built in a mode of its own. */
export const PACKAGED = import.meta.env.MODE === 'installed';

/** What Node needs to start this program once more, without what was asked of it at this start. */
export const programArguments = (): string[] => [...process.execArgv, process.argv[1] ?? ''];

/** The built pages. */
export const PAGE_FOLDER = join(PROGRAM_FOLDER, 'dist', 'renderer');

function folderWithPackage(start: string): string {
  let folder = start;
  while (!existsSync(join(folder, 'package.json'))) {
    const parent = dirname(folder);
    if (parent === folder) throw new Error(`No package.json above ${start}`);
    folder = parent;
  }
  return folder;
}
