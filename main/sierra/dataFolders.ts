import { existsSync } from 'node:fs';
import type { DataFolder } from '../../shared/trades/excursions';
import { exists } from '../platform/exists';
import type { Journal } from '../store/database';
import { getExcursionSettings } from '../store/settings';
import { isThere } from './files/isThere';
import { lastPart } from './files/lastPart';
import { patientLook } from './files/patientLook';
import { holdsPriceFiles } from './prices/holdsPriceFiles';

export const DEFAULT_DATA_FOLDER = 'C:\\SierraChart\\Data';

/** The main Data folder of Sierra Chart: the chosen one, else the usual one when it is there. */
export function dataFolder(journal: Journal): string | null {
  const { dataFolder: chosen } = getExcursionSettings(journal);
  if (chosen) return chosen;
  return existsSync(DEFAULT_DATA_FOLDER) ? DEFAULT_DATA_FOLDER : null;
}

/** The Data folders of every Sierra Chart install that the journal knows, the main one first. */
export function dataFolders(journal: Journal): string[] {
  const main = dataFolder(journal);
  const { extraDataFolders } = getExcursionSettings(journal);
  return [...new Set(main === null ? extraDataFolders : [main, ...extraDataFolders])];
}

const lookInside = patientLook(
  async (folder) => ({ found: await exists(folder), hasPrices: await holdsPriceFiles(folder) }),
  { found: false, hasPrices: false },
);

/** What the trader is told of each Data folder. */
export function describeDataFolders(journal: Journal): Promise<DataFolder[]> {
  return Promise.all(dataFolders(journal).map(async (path) => ({ path, ...(await lookInside(path)) })));
}

let found: ReadonlyMap<string, boolean> = new Map();

/** Looks which Data folders are there. Called every second, so that nobody who asks for them waits for one. */
export async function lookForDataFolders(journal: Journal): Promise<void> {
  const looks = dataFolders(journal).map(async (folder) => [folder, await isThere(folder)] as const);
  // Anew: a folder that comes back into the list may be there again.
  found = new Map(await Promise.all(looks));
}

export function foldersFound(journal: Journal): string[] {
  return dataFolders(journal).filter((folder) => found.get(folder) ?? existsSync(folder));
}

/** The Data folder that a picked folder stands for: the study's own folder, an install or a Data folder itself. */
export function dataFolderOf(picked: string, holdsDataFolder: (folder: string) => boolean): string {
  const folder = withoutEndingSeparators(picked);
  const name = lastPart(folder).toLowerCase();
  if (name === 'kestrune') return withoutEndingSeparators(folder.slice(0, -name.length));
  if (name !== 'data' && holdsDataFolder(folder)) return `${folder}${folder.includes('\\') ? '\\' : '/'}Data`;
  return folder;
}

function withoutEndingSeparators(path: string): string {
  return path.replace(/[\\/]+$/, '');
}
