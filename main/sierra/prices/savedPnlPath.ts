import type { FoundPnlPath } from '../../../shared/trades/excursions';
import { isRecord } from '../../../shared/values/checks';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../../store/database';
import { pnlPathKey } from '../../store/trades/pnlPathKey';
import type { ExcursionRow } from './excursionRows';
import { pathFromEntry } from './platformClock';

/** The trade's stored path; undefined when there is none or the trade has changed since. */
export function savedPnlPath(journal: Journal, row: ExcursionRow): FoundPnlPath | undefined {
  const text = journal
    .prepare<[number, string], string>('SELECT path_json FROM trade_pnl_paths WHERE trade_id = ? AND trade_key = ?')
    .pluck()
    .get(row.id, pnlPathKey(row));
  const path = text === undefined ? undefined : parseJson(text);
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
  for (const { row, path } of paths) save.run(row.id, pnlPathKey(row), JSON.stringify(path), now.toISOString());
}

function isFoundPath(value: unknown): value is FoundPnlPath {
  return isRecord(value) && value.ok === true && [value.points, value.markers, value.after].every(Array.isArray);
}
