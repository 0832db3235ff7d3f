import type { DeletedScreenshot, GalleryCovers, Screenshot } from '../../shared/trades/screenshots';
import type { Direction } from '../../shared/trades/trade';
import type { Journal } from './database';
import { dropIfEmpty } from './sessionRecords';
import { inTransaction } from './transaction';

/** Who a screenshot belongs to, as the store knows it: a trade's row or a day's row. */
export type ScreenshotParent = { tradeId: number } | { sessionId: number };

export type NewScreenshot = {
  parent: ScreenshotParent;
  fileName: string;
  capturedAt: string;
  caption?: string;
  /** The file's name in the folder it was imported from. */
  sourceName?: string | null;
};

const FIELDS = 'screenshots.id, file_name AS fileName, caption, captured_at AS capturedAt';

export function listScreenshots(journal: Journal, parent: ScreenshotParent): Screenshot[] {
  const [where, id] = ownedBy(parent);
  return journal
    .prepare<[number], Screenshot>(
      `SELECT ${FIELDS} FROM screenshots WHERE ${where} AND deleted_at IS NULL ORDER BY position, id`,
    )
    .all(id);
}

/** Answers the new row's id. */
export function addScreenshot(journal: Journal, shot: NewScreenshot, now = new Date()): number {
  const { parent, fileName, capturedAt, caption = '', sourceName = null } = shot;
  const { lastInsertRowid } = journal
    .prepare(
      `INSERT INTO screenshots
         (trade_id, session_id, file_name, caption, captured_at, position, added_at, source_name)
       VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
    )
    .run(
      'tradeId' in parent ? parent.tradeId : null,
      'sessionId' in parent ? parent.sessionId : null,
      fileName,
      caption,
      capturedAt,
      nextPosition(journal, parent),
      now.toISOString(),
      sourceName,
    );
  return Number(lastInsertRowid);
}

/** Takes back a record whose file couldn't be kept. */
export function dropScreenshot(journal: Journal, fileName: string): void {
  journal.prepare('DELETE FROM screenshots WHERE file_name = ?').run(fileName);
}

/** The place of the owner's next screenshot; deleted ones keep theirs, to come back to. */
export function nextPosition(journal: Journal, parent: ScreenshotParent): number {
  const [where, id] = ownedBy(parent);
  return (
    journal
      .prepare<[number], number>(`SELECT coalesce(max(position), 0) + 1 FROM screenshots WHERE ${where}`)
      .pluck()
      .get(id) ?? 1
  );
}

export function updateCaption(journal: Journal, id: number, caption: string): void {
  journal.prepare('UPDATE screenshots SET caption = ? WHERE id = ?').run(caption, id);
}

/** Moves a live screenshot to the Deleted bin and answers its owner. */
export function binScreenshot(journal: Journal, id: number, now = new Date()): ScreenshotParent | undefined {
  const row = journal
    .prepare<[string, number], { tradeId: number | null; sessionId: number | null }>(
      `UPDATE screenshots SET deleted_at = ? WHERE id = ? AND deleted_at IS NULL
       RETURNING trade_id AS tradeId, session_id AS sessionId`,
    )
    .get(now.toISOString(), id);
  if (!row) return undefined;
  const { tradeId, sessionId } = row;
  if (tradeId !== null) return { tradeId };
  return sessionId === null ? undefined : { sessionId };
}

/** Deletes a screenshot and answers its owner's others. */
export function deleteScreenshot(journal: Journal, id: number): Screenshot[] {
  const parent = binScreenshot(journal, id);
  return parent ? listScreenshots(journal, parent) : [];
}

/** Puts the owner's screenshots in the order in which they were captured. */
export function sortByCaptureTime(journal: Journal, parent: ScreenshotParent): void {
  inTransaction(journal, () => {
    const [where, owner] = ownedBy(parent);
    const ids = journal
      .prepare<[number], number>(
        `SELECT id FROM screenshots WHERE ${where} AND deleted_at IS NULL ORDER BY captured_at, id`,
      )
      .pluck()
      .all(owner);
    const place = journal.prepare('UPDATE screenshots SET position = ? WHERE id = ?');
    ids.forEach((id, index) => {
      place.run(index + 1, id);
    });
  });
}

type DeletedRow = Screenshot & {
  deletedAt: string;
  tradeId: number | null;
  symbol: string | null;
  direction: Direction | null;
  entryTime: string | null;
  day: string | null;
};

/** The screenshots in the bin; those of a deleted trade or day wait with their owner instead. */
export function deletedScreenshots(journal: Journal): DeletedScreenshot[] {
  return journal
    .prepare<[], DeletedRow>(
      `SELECT ${FIELDS}, screenshots.deleted_at AS deletedAt,
         trade_id AS tradeId, symbol, direction, entry_time AS entryTime, day
       FROM screenshots
       LEFT JOIN trades ON trades.id = trade_id
       LEFT JOIN sessions ON sessions.id = session_id
       WHERE screenshots.deleted_at IS NOT NULL AND trades.deleted_at IS NULL AND sessions.deleted_at IS NULL
       ORDER BY screenshots.deleted_at DESC, screenshots.id DESC`,
    )
    .all()
    .map(({ tradeId, symbol, direction, entryTime, day, ...shot }) => ({
      ...shot,
      owner:
        tradeId === null
          ? { kind: 'session', day: day ?? '' }
          : {
              kind: 'trade',
              tradeId,
              symbol: symbol ?? '',
              direction: direction ?? 'long',
              entryTime: entryTime ?? '',
            },
    }));
}

export function restoreDeletedScreenshots(journal: Journal, ids: readonly number[]): void {
  inTransaction(journal, () => {
    const restore = journal.prepare('UPDATE screenshots SET deleted_at = NULL WHERE id = ?');
    for (const id of ids) restore.run(id);
  });
}

/**
 * Removes deleted screenshots for good, with the record of a day that has nothing left on it. Answers their file names,
 * for the caller to delete.
 */
export function purgeDeletedScreenshots(journal: Journal, ids: readonly number[]): string[] {
  return inTransaction(journal, () => {
    const remove = journal.prepare<[number], { fileName: string; sessionId: number | null }>(
      `DELETE FROM screenshots WHERE id = ? AND deleted_at IS NOT NULL
       RETURNING file_name AS fileName, session_id AS sessionId`,
    );
    const removed = ids.flatMap((id) => remove.all(id));
    for (const sessionId of new Set(removed.map((row) => row.sessionId))) {
      if (sessionId !== null) dropIfEmpty(journal, sessionId);
    }
    return removed.map((row) => row.fileName);
  });
}

/** The first screenshot of every live trade and day that has one, for the gallery. */
export function listCovers(journal: Journal): GalleryCovers {
  const trades = new Map<number, GalleryCovers['trades'][number]>();
  const ofTrades = journal.prepare<[], { tradeId: number; fileName: string }>(
    `SELECT trade_id AS tradeId, file_name AS fileName
     FROM screenshots JOIN trades ON trades.id = trade_id AND trades.deleted_at IS NULL
     WHERE screenshots.deleted_at IS NULL ORDER BY trade_id, position, screenshots.id`,
  );
  for (const cover of ofTrades.iterate()) {
    if (!trades.has(cover.tradeId)) trades.set(cover.tradeId, cover);
  }

  const sessions = new Map<string, GalleryCovers['sessions'][number]>();
  const ofSessions = journal.prepare<[], { day: string; fileName: string; notes: string }>(
    `SELECT day, file_name AS fileName, notes
     FROM screenshots JOIN sessions ON sessions.id = session_id AND sessions.deleted_at IS NULL
     WHERE screenshots.deleted_at IS NULL ORDER BY day, position, screenshots.id`,
  );
  for (const { day, fileName, notes } of ofSessions.iterate()) {
    const cover = sessions.get(day);
    if (cover) cover.count += 1;
    else sessions.set(day, { day, fileName, count: 1, notes });
  }
  return { trades: [...trades.values()], sessions: [...sessions.values()] };
}

/** The live screenshots' file names of each trade, in order. */
export function screenshotsByTrade(journal: Journal, tradeIds: readonly number[]): Map<number, string[]> {
  const files = journal
    .prepare<[number], string>(
      'SELECT file_name FROM screenshots WHERE trade_id = ? AND deleted_at IS NULL ORDER BY position, id',
    )
    .pluck();
  return new Map(tradeIds.map((id) => [id, files.all(id)]));
}

export function tradeExists(journal: Journal, id: number): boolean {
  return journal.prepare('SELECT 1 FROM trades WHERE id = ? AND deleted_at IS NULL').get(id) !== undefined;
}

function ownedBy(parent: ScreenshotParent): [where: string, id: number] {
  return 'tradeId' in parent ? ['trade_id = ?', parent.tradeId] : ['session_id = ?', parent.sessionId];
}

/** The files that the journal's records name, those of deleted ones included. */
export function namedScreenshots(journal: Journal): string[] {
  return journal.prepare<[], string>('SELECT file_name FROM screenshots').pluck().all();
}
