import type { SystemShell } from '../host';
import { type StartProgram, startProgram } from '../startProgram';

export function windowsShell(start: StartProgram = startProgram): SystemShell {
  return {
    openLink: (url) => start('rundll32.exe', ['url.dll,FileProtocolHandler', url]),
    openFile: (path) => start('explorer.exe', [path]),
    openFolder: (path) => start('explorer.exe', [path]),
    // Explorer wants the quotes around the path alone; a Windows path can't hold one itself.
    showInFolder: (path) => start('explorer.exe', [`/select,"${path}"`], true),
  };
}
