import { basename, join } from 'node:path';
import type { Host, OpenFolderOptions, SavePathOptions } from '../platform/host';

/** Asks the trader where to save; a development run can name a folder that answers instead. */
export async function askSavePath(host: Host, options: SavePathOptions): Promise<string | null> {
  const folder = testSaveFolder(host);
  if (folder !== null) return join(folder, basename(options.defaultPath ?? ''));
  return (await host.dialogs.savePath(options)) || null;
}

export function testSaveFolder(host: Host): string | null {
  return host.packaged ? null : process.env.KESTRUNE_TEST_SAVE_DIR || null;
}

/** Asks the trader for a folder; a development run can name the answer. */
export async function askFolder(host: Host, options: OpenFolderOptions): Promise<string | null> {
  const answer = host.packaged ? null : process.env.KESTRUNE_TEST_PICK_DIR || null;
  return answer ?? ((await host.dialogs.openFolder(options)) || null);
}
