import { homedir, tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { SystemFolders } from './host';

/** The folders the program uses; `data` is the trader's application-data folder unless another one is named. */
export function systemFolders(data?: string): SystemFolders {
  const home = homedir();
  return {
    data: resolve(data ?? defaultDataFolder(home)),
    home,
    temp: tmpdir(),
    downloads: join(home, 'Downloads'),
  };
}

function defaultDataFolder(home: string): string {
  if (process.env.KESTRUNE_DATA_DIR) return process.env.KESTRUNE_DATA_DIR;
  if (process.platform !== 'win32') return join(home, '.config', 'Kestrune');
  return join(process.env.APPDATA ?? join(home, 'AppData', 'Roaming'), 'Kestrune');
}
