import { homedir, tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { SystemFolders } from './host';

/** The folders the program uses; `named` is another data folder than the trader's own, for tests and trials. */
export function systemFolders(named = process.env.KESTRUNE_DATA_DIR): SystemFolders {
  const home = homedir();
  const data = named ? resolve(named) : applicationData(home);
  return {
    data,
    // Backups of another journal must not push out the trader's own.
    backups: join(named ? data : home, 'Kestrune Backups'),
    home,
    temp: tmpdir(),
    downloads: join(home, 'Downloads'),
  };
}

function applicationData(home: string): string {
  if (process.platform !== 'win32') return join(home, '.config', 'Kestrune');
  return join(process.env.APPDATA ?? join(home, 'AppData', 'Roaming'), 'Kestrune');
}
