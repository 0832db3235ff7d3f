/*
 * Adds and removes extra Data folders in the excursion settings. Both changes reset the study sync
 * once the settings are stored, and adding also has the live trades measured again, as the new
 * prices may serve them.
 */
import { MAX_DATA_FOLDERS } from '../../../shared/trades/excursions';
import { dataFolders } from '../../sierra/dataFolders';
import { liveTradeIds } from '../../sierra/prices/excursionRows';
import { resetStudySync } from '../../sierra/study/studySync';
import type { Journal } from '../../store/database';
import { getExcursionSettings, setExcursionSettings } from '../../store/settings';
import type { Services } from '../services';
import { askDataFolder } from './askDataFolder';
import type { PriceMeasuring } from './needs';

/** Asks for the folder of another Sierra Chart install; its prices may serve every trade. */
export async function addExtraDataFolder(
  { journal, host, measureTrades }: Services & PriceMeasuring,
  title: string,
): Promise<void> {
  const folder = await askDataFolder(host, { title });
  if (folder === null) return;
  // Read after the dialog has closed: settings read before it could be out of date and would
  // overwrite changes made meanwhile.
  const settings = getExcursionSettings(journal);
  const { extraDataFolders } = settings;
  // A folder already known, the main one included, or a full list ends this without a word, before
  // anything is reset or measured.
  if (dataFolders(journal).includes(folder) || extraDataFolders.length >= MAX_DATA_FOLDERS) return;
  setExcursionSettings(journal, { ...settings, extraDataFolders: [...extraDataFolders, folder] });
  resetStudySync();
  measureTrades(liveTradeIds(journal));
}

/** Forgets the extra Data folders that fit; the main one stays. */
export function forgetExtraDataFolder(journal: Journal, fits: (folder: string) => boolean): void {
  const settings = getExcursionSettings(journal);
  // Stored and reset even if no folder fits.
  setExcursionSettings(journal, {
    ...settings,
    extraDataFolders: settings.extraDataFolders.filter((folder) => !fits(folder)),
  });
  resetStudySync();
}
