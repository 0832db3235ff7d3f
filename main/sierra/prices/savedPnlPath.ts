import { deflateRawSync, inflateRawSync } from 'node:zlib';
import type { FoundPnlPath } from '../../../shared/trades/excursions';
import { isRecord } from '../../../shared/values/checks';
import type { Journal } from '../../store/database';
import { pnlPathKey, pnlPathKeyStart } from '../../store/trades/pnlPathKey';
import type { ExcursionRow } from './excursionRows';
import { pathFromEntry } from './platformClock';

/** The trade's stored path; undefined when there is none or the trade has changed since. */
export function savedPnlPath(journal: Journal, row: ExcursionRow): FoundPnlPath | undefined {
  return storedPath(journal, row, (key) => key === pnlPathKey(row));
}

/** The same of a trade that may have got another stop since, without what follows the exit. */
export function pnlPathUntilExit(journal: Journal, row: ExcursionRow): FoundPnlPath | undefined {
  const path = storedPath(journal, row, (key) => key.startsWith(pnlPathKeyStart(row)));
  return path && { ...path, after: [] };
}

function storedPath(journal: Journal, row: ExcursionRow, fits: (key: string) => boolean): FoundPnlPath | undefined {
  const stored = journal
    .prepare<[number], { key: string; path: Buffer | string }>(
      'SELECT trade_key AS key, path_json AS path FROM trade_pnl_paths WHERE trade_id = ?',
    )
    .get(row.id);
  const path = stored && fits(stored.key) ? unpacked(stored.path) : undefined;
  return isFoundPath(path) ? pathFromEntry(path, row.entryTime) : undefined;
}

/** Keeps paths, so that they can be drawn when Sierra Chart no longer holds the prices. */
export function savePnlPaths(
  journal: Journal,
  paths: readonly { row: ExcursionRow; path: FoundPnlPath }[],
  now = new Date(),
): void {
  const save = journal.prepare(`INSERT INTO trade_pnl_paths (trade_id, trade_key, path_json, saved_at)
    VALUES (?, ?, ?, ?)
    ON CONFLICT (trade_id) DO UPDATE SET trade_key = excluded.trade_key, path_json = excluded.path_json,
      saved_at = excluded.saved_at`);
  for (const { row, path } of paths) save.run(row.id, pnlPathKey(row), packed(path), now.toISOString());
}

/** A quarter of the text: a scalper's journal would grow by 100 MB a month, and each backup with it. */
function packed(path: FoundPnlPath): Buffer {
  return deflateRawSync(JSON.stringify(path));
}

/** Earlier releases stored the plain text. */
function unpacked(stored: Buffer | string): unknown {
  try {
    return JSON.parse(typeof stored === 'string' ? stored : inflateRawSync(stored).toString());
  } catch {
    return undefined;
  }
}

function isFoundPath(value: unknown): value is FoundPnlPath {
  return isRecord(value) && value.ok === true && [value.points, value.markers, value.after].every(Array.isArray);
}
