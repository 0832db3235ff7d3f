/*
 * Shows file dialogs by running zenity and reading the chosen paths from its output. Each dialog
 * turns its options into arguments for `choose`, which runs the tool in front of the program's
 * window. A closed dialog gives an empty list or null, and a failed one throws.
 */
import type { FileFilter, SystemDialogs } from '../host';
import { type RunTool, runTool } from '../runTool';

/** Lets what it shows stand above the program's window. */
type InFront = <Answer>(show: () => Promise<Answer>) => Promise<Answer>;

/** File dialogs by zenity. */
export function linuxDialogs(inFront: InFront, run: RunTool = runTool): SystemDialogs {
  async function choose(title: string, defaultPath: string | undefined, more: string[]): Promise<string[]> {
    const args = ['--file-selection', '--modal', `--title=${title}`, ...more];
    if (defaultPath !== undefined) args.push(`--filename=${defaultPath}`);
    const { code, output } = await inFront(() => run('zenity', args));
    // Zenity ends with 1 when the trader cancels, which is an answer and no error.
    if (code === 1) return [];
    if (code !== 0) throw new Error(`The file dialog could not be shown (zenity ended with ${code}).`);
    // One path stands on each line; the line break at the end would otherwise add an empty one.
    return output.split('\n').filter((path) => path !== '');
  }
  return {
    openFiles: ({ title, defaultPath, filters = [], multiple = false }) =>
      choose(title, defaultPath, [
        ...filters.map(filterArgument),
        ...(multiple ? ['--multiple', '--separator=\n'] : []),
      ]),
    // The default path gets exactly one slash at its end: "/home/me" and "/home/me//" both become
    // "/home/me/", and "/" stays as it is.
    async openFolder({ title, defaultPath }) {
      // Without the last slash zenity shows the folder's parent.
      const inside = defaultPath === undefined ? undefined : `${defaultPath.replace(/\/+$/, '')}/`;
      return (await choose(title, inside, ['--directory']))[0] ?? null;
    },
    async savePath({ title, defaultPath, filters = [] }) {
      const asks = ['--save', '--confirm-overwrite', ...filters.map(filterArgument)];
      return (await choose(title, defaultPath, asks))[0] ?? null;
    },
  };
}

/**
 * Each extension is given in small and capital letters, so that PHOTO.PNG is found too: "Images"
 * with png becomes "Images | *.png *.PNG".
 */
function filterArgument({ name, extensions }: FileFilter): string {
  const patterns = extensions.flatMap((extension) => [`*.${extension}`, `*.${extension.toUpperCase()}`]);
  return `--file-filter=${name} | ${patterns.join(' ')}`;
}
