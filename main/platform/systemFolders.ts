import { chmodSync, mkdirSync } from 'node:fs';
import { homedir, tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import type { SystemFolders } from './host';

export const BACKUP_FOLDER_NAME = 'Kestrune Backups';

/** The folders the program uses; `named` is another data folder than the trader's own, for tests and trials. */
export function systemFolders(named = process.env.KESTRUNE_DATA_DIR): SystemFolders {
  const home = homedir();
  const data = named ? resolve(named) : applicationData(home);
  return {
    data,
    // Backups of another journal must not push out the trader's own.
    backups: join(named ? data : home, BACKUP_FOLDER_NAME),
    home,
    temp: tmpdir(),
    downloads: join(home, 'Downloads'),
  };
}

/** Makes the data folder, readable by the trader only. One that the trader made and named keeps the rights it has. */
export function makeDataFolder(data: string): void {
  const isNew = mkdirSync(data, { recursive: true }) !== undefined;
  if (!isNew && data !== applicationData(homedir())) return;
  try {
    chmodSync(data, 0o700);
  } catch {
    // Some drives, such as memory sticks, know no owners.
  }
}

function applicationData(home: string): string {
  if (process.platform !== 'win32') return join(home, '.config', 'Kestrune');
  return join(process.env.APPDATA ?? join(home, 'AppData', 'Roaming'), 'Kestrune');
}
