import type { PnlPathResult } from '../../../shared/trades/excursions';
import type { Journal } from '../../store/database';
import { foldersFound } from '../dataFolders';
import { type ExcursionRow, excursionRows, unchangedTrades } from './excursionRows';
import { openPriceSource, priceDataFor } from './priceDataFor';
import { pnlPathUntilExit, savedPnlPath, savePnlPaths } from './savedPnlPath';
import { postExitFinished } from './storedExcursions';

/** The P&L path of a trade: the stored one, or a new one from the price files. */
export async function tradePnlPath(journal: Journal, tradeId: number): Promise<PnlPathResult> {
  const [row] = excursionRows(journal, [tradeId]);
  const saved = row && savedPnlPath(journal, row);
  if (saved) return saved;
  const path = await newPath(journal, row);
  return path.ok || !row ? path : (pnlPathUntilExit(journal, row) ?? path);
}

async function newPath(journal: Journal, row: ExcursionRow | undefined): Promise<PnlPathResult> {
  const folders = foldersFound(journal);
  if (folders.length === 0) return { ok: false, reason: 'no-folder' };
  if (!row) return { ok: false, reason: 'no-prices' };
  const data = await priceDataFor(row, await openPriceSource(journal, folders));
  if (!data.ok) return data;
  const { path } = data;
  // The trade may have been edited while its prices were read.
  if (postExitFinished(journal, row.id)) savePnlPaths(journal, unchangedTrades(journal, [{ row, path }]));
  return path;
}
