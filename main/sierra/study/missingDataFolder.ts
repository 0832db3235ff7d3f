import type { AutoImportResult } from '../../../shared/settings/autoImport';
import { exists } from '../../platform/exists';
import { quietPage } from '../../platform/quietPage';
import type { Journal } from '../../store/database';
import { hasStudyTrades } from '../../store/matching/storedFills';
import { getStudySync } from '../../store/settings';
import { DEFAULT_DATA_FOLDER, dataFolders } from '../dataFolders';
import { inTurn } from '../files/inTurn';
import { importReports } from '../tradesLists/importReports';

const MISSING =
  "Can't find Sierra Chart's Data folder, so no trades come from the study. Choose it in Settings → Sierra Chart → MFE / MAE.";

/** Makes the look that tells a trader who used to get trades from the study why none come: its folder isn't there. */
export function missingDataFolder(
  journal: Journal,
  push: (result: AutoImportResult) => void,
): (signal: AbortSignal) => Promise<void> {
  const reports = importReports(push);
  return async (signal) => {
    const [folder = DEFAULT_DATA_FOLDER] = dataFolders(journal);
    const isAwaited = getStudySync(journal).enabled && hasStudyTrades(journal);
    // However long it takes: a drive that sleeps isn't missing.
    const isMissing = isAwaited && !(await inTurn(folder, () => exists(folder), 'short'));
    if (isMissing) await quietPage();
    if (signal.aborted) return;
    reports.watching(isAwaited ? [folder] : []);
    if (isMissing) reports.missed(folder, MISSING, 'data');
    else reports.answered(folder);
  };
}
