import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { JournalJsonResult, JournalJsonSummary } from '../../../shared/settings/media';
import { hasScreenshotExtension } from '../../screenshots/screenshotFiles';
import type { Journal } from '../../store/database';
import { sameJournal } from '../../store/journalState';
import { lastPart } from '../files/lastPart';
import { attachFolderFile, folderFileFinder } from '../folderShots/attachFolderFile';
import { importJournalJson } from './importJournalJson';
import { readJournalFile } from './journalJsonFile';
import { planJournalJson } from './planJournalJson';

/** What importing the other journal's export would do; `folder` is where its screenshots are. */
export function previewJournalJson(journal: Journal, filePath: string, folder: string | null): JournalJsonSummary {
  const file = readJournalFile(journal, filePath);
  const { statuses, gaps, counts } = planJournalJson(journal, file);
  const entries = file.trades.flatMap(({ screenshots }, index) => {
    const status = statuses[index];
    if (status?.kind === 'deleted' || status?.kind === 'repeated') return [];
    return [{ tradeId: status?.kind === 'existing' ? status.id : undefined, screenshots }];
  });
  return {
    filePath,
    fileName: lastPart(filePath),
    ...counts,
    ...gaps,
    folder,
    listedShots: entries.flatMap(({ screenshots }) => screenshots).length,
    shots: folder === null ? 0 : shotsToAdd(journal, entries, folder).length,
  };
}

/** Imports the trades, hands the new ones on, and then copies their screenshots. */
export async function importJournalJsonFile(
  journal: Journal,
  filePath: string,
  folder: string | null,
  onAdded: (tradeIds: number[]) => void,
): Promise<JournalJsonResult> {
  const file = readJournalFile(journal, filePath);
  const { added, inBin, gaps, addedIds, tradeIds } = importJournalJson(journal, file, lastPart(filePath));
  if (addedIds.length > 0) onAdded(addedIds);

  const attached: number[] = [];
  const isSame = sameJournal(journal);
  if (folder !== null) {
    const entries = file.trades.flatMap(({ screenshots }, index) => {
      const tradeId = tradeIds[index];
      return tradeId === undefined ? [] : [{ tradeId, screenshots }];
    });
    for (const { tradeId, name } of shotsToAdd(journal, entries, folder)) {
      attached.push(...(await attachFolderFile(journal, folder, name, [tradeId], isSame)));
    }
  }
  return { added, inBin, addedIds, ...gaps, shots: attached.length, shotTrades: new Set(attached).size };
}

/** The listed pictures that the folder has and their trades lack; a new trade has no id before it is imported. */
function shotsToAdd<Id extends number | undefined>(
  journal: Journal,
  entries: readonly { tradeId: Id; screenshots: readonly string[] }[],
  folder: string,
): { tradeId: Id; name: string }[] {
  const hasFile = folderFileFinder(journal);
  return entries.flatMap(({ tradeId, screenshots }) =>
    [...new Set(screenshots)]
      // The other journal ran on Windows: a backslash parts a path there, wherever this runs.
      .filter((name) => !/[\\/]/.test(name) && hasScreenshotExtension(name) && existsSync(join(folder, name)))
      .filter((name) => tradeId === undefined || !hasFile(tradeId, name))
      .map((name) => ({ tradeId, name })),
  );
}
