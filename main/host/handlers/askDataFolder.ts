import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { Host, OpenFolderOptions } from '../../platform/host';
import { dataFolderOf } from '../../sierra/dataFolders';
import { askFolder } from '../askPaths';

/** Asks for a Data folder of Sierra Chart; the trader may as well pick the install that holds it. */
export async function askDataFolder(host: Host, options: OpenFolderOptions): Promise<string | null> {
  const picked = await askFolder(host, options);
  return picked && dataFolderOf(picked, (path) => existsSync(join(path, 'Data')));
}
