import { existsSync, readdirSync } from 'node:fs';
import type { FolderShotSummary } from '../../../shared/settings/media';
import { marketRoot } from '../../../shared/trades/contracts';
import type { Journal } from '../../store/database';
import { sameJournal } from '../../store/journalState';
import { entryWindow } from '../../store/matching/entryWindow';
import { attachFolderFile, folderFileFinder } from './attachFolderFile';
import { compareFolderShots, type FolderShot, parseFolderShotName } from './folderShot';

const SUGGESTED_SHOT_FOLDER = 'C:\\SierraChart\\Data\\Journal\\screenshots\\auto';

/** Where the other screenshot tool keeps its pictures, unless told otherwise; null when there is no such folder. */
export function defaultJournalShotFolder(): string | null {
  return existsSync(SUGGESTED_SHOT_FOLDER) ? SUGGESTED_SHOT_FOLDER : null;
}

type FolderShotPlan = {
  files: number;
  unreadable: number;
  noTrade: number;
  already: number;
  /** Each picture with the trades that it shows and that lack it. */
  matches: { shot: FolderShot; tradeIds: number[] }[];
  trades: number;
};

/** What an import of the folder would bring. */
export function previewFolderShots(journal: Journal, folder: string): FolderShotSummary {
  const { matches, ...counts } = planFolderShots(journal, readdirSync(folder));
  const copies = matches.reduce((sum, { tradeIds }) => sum + tradeIds.length, 0);
  return { folder, ...counts, toImport: matches.length, copies };
}

/** Attaches the folder's pictures to the trades whose entry time they name. */
export async function importFolderShots(journal: Journal, folder: string): Promise<{ added: number; trades: number }> {
  const attached: number[] = [];
  const isSame = sameJournal(journal);
  for (const { shot, tradeIds } of planFolderShots(journal, readdirSync(folder)).matches) {
    attached.push(...(await attachFolderFile(journal, folder, shot.fileName, tradeIds, isSame)));
  }
  return { added: attached.length, trades: new Set(attached).size };
}

function planFolderShots(journal: Journal, fileNames: readonly string[]): FolderShotPlan {
  const images = fileNames.filter((name) => /\.(png|jpe?g)$/i.test(name));
  const shots = images.flatMap((name) => parseFolderShotName(name) ?? []).sort(compareFolderShots);
  const tradesOf = tradeFinder(journal);
  const hasFile = folderFileFinder(journal);
  const plan: FolderShotPlan = {
    files: images.length,
    unreadable: images.length - shots.length,
    noTrade: 0,
    already: 0,
    matches: [],
    trades: 0,
  };
  for (const shot of shots) {
    const found = tradesOf(shot);
    const tradeIds = found.filter((id) => !hasFile(id, shot.fileName));
    if (found.length === 0) plan.noTrade += 1;
    else if (tradeIds.length === 0) plan.already += 1;
    else plan.matches.push({ shot, tradeIds });
  }
  plan.trades = new Set(plan.matches.flatMap(({ tradeIds }) => tradeIds)).size;
  return plan;
}

function tradeFinder(journal: Journal): (shot: FolderShot) => number[] {
  // The plus keeps SQLite from going through all live trades instead of those of the moment.
  const entered = journal.prepare<[string, string], { id: number; symbol: string; account: string }>(
    'SELECT id, symbol, account FROM trades WHERE +deleted_at IS NULL AND entry_time BETWEEN ? AND ? ORDER BY id',
  );
  return ({ root, account, entryTime }) =>
    entered
      .all(...entryWindow(entryTime))
      .filter((trade) => marketRoot(trade.symbol) === marketRoot(root))
      .filter((trade) => account === undefined || trade.account === account)
      .map(({ id }) => id);
}
