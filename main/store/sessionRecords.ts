import type { DeletedSession, SessionRecord, SessionSummary, SessionTagChange } from '../../shared/trades/sessions';
import { isDayList } from '../../shared/trades/tags';
import type { TradeTag } from '../../shared/trades/trade';
import { addToGroup } from '../../shared/values/groupBy';
import type { Journal } from './database';
import { findTag, TagError } from './tags/tagLists';
import { sessionMarker } from './tags/tagMarks';
import { inTransaction } from './transaction';

/** The live items on a day's row; items of deleted lists are hidden with their list. */
const LIVE_TAGS = `session_tags
  JOIN tags ON tags.id = session_tags.tag_id AND tags.deleted_at IS NULL
  JOIN tag_groups ON tag_groups.id = tags.group_id AND tag_groups.deleted_at IS NULL`;

const LIVE_SHOTS = 'SELECT count(*) FROM screenshots WHERE session_id = sessions.id AND deleted_at IS NULL';

const HAS_CONTENT = `(sessions.notes <> ''
  OR EXISTS (SELECT 1 FROM ${LIVE_TAGS} WHERE session_id = sessions.id)
  OR EXISTS (SELECT 1 FROM screenshots WHERE session_id = sessions.id AND deleted_at IS NULL))`;

/** A deleted screenshot keeps its day's row too, so that it can be restored onto it. */
const KEEP_SESSION = `(${HAS_CONTENT} OR EXISTS (SELECT 1 FROM screenshots WHERE session_id = sessions.id))`;

export function getSession(journal: Journal, day: string): SessionRecord {
  const row = journal
    .prepare<[string], { id: number; notes: string }>(
      'SELECT id, notes FROM sessions WHERE day = ? AND deleted_at IS NULL',
    )
    .get(day);
  if (!row) return { day, notes: '', tags: [] };
  const tags = journal
    .prepare<[number], TradeTag>(`SELECT tag_id AS tagId, score FROM ${LIVE_TAGS} WHERE session_id = ?`)
    .all(row.id);
  return { day, notes: row.notes, tags };
}

/** The id of the day's live row. */
export function activeSessionId(journal: Journal, day: string): number | undefined {
  return journal
    .prepare<[string], number>('SELECT id FROM sessions WHERE day = ? AND deleted_at IS NULL')
    .pluck()
    .get(day);
}

/** The id of the day's live row, which is made when there is none. */
export function ensureSession(journal: Journal, day: string, now = new Date()): number {
  const id = activeSessionId(journal, day);
  if (id !== undefined) return id;
  const { lastInsertRowid } = journal
    .prepare('INSERT INTO sessions (day, updated_at) VALUES (?, ?)')
    .run(day, now.toISOString());
  return Number(lastInsertRowid);
}

/** Removes a live row with nothing on it. Items that are hidden with their list count: they may come back. */
export function dropIfEmpty(journal: Journal, sessionId: number): void {
  journal
    .prepare(
      `DELETE FROM sessions WHERE id = ? AND deleted_at IS NULL AND NOT ${KEEP_SESSION}
         AND NOT EXISTS (SELECT 1 FROM session_tags WHERE session_id = sessions.id)`,
    )
    .run(sessionId);
}

export function saveSessionNotes(journal: Journal, day: string, notes: string, now = new Date()): SessionRecord {
  return inTransaction(journal, () => {
    const text = notes.trim() === '' ? '' : notes;
    const id = text === '' ? activeSessionId(journal, day) : ensureSession(journal, day, now);
    if (id !== undefined) {
      journal.prepare('UPDATE sessions SET notes = ?, updated_at = ? WHERE id = ?').run(text, now.toISOString(), id);
      dropIfEmpty(journal, id);
    }
    return getSession(journal, day);
  });
}

/** Puts an item of the day lists on a day, or takes it off; `TagError` on a broken rule. */
export function setSessionTag(journal: Journal, change: SessionTagChange, now = new Date()): void {
  inTransaction(journal, () => {
    const tag = findTag(journal, change.tagId);
    if (!isDayList(tag.group.kind)) {
      throw new TagError('That item isn’t a session item.');
    }
    const id = change.selected ? ensureSession(journal, change.day, now) : activeSessionId(journal, change.day);
    if (id === undefined) return;
    sessionMarker(journal)(id, tag, change.selected, change.score);
    if (!change.selected) dropIfEmpty(journal, id);
  });
}

export function listNotedDays(journal: Journal): string[] {
  return journal
    .prepare<[], string>(`SELECT day FROM sessions WHERE deleted_at IS NULL AND ${HAS_CONTENT} ORDER BY day`)
    .pluck()
    .all();
}

/** Every live day with content, in the order of days. */
export function listSessions(journal: Journal): SessionSummary[] {
  const tags = new Map<number, TradeTag[]>();
  const links = journal
    .prepare<[], TradeTag & { sessionId: number }>(
      `SELECT session_id AS sessionId, tag_id AS tagId, score FROM ${LIVE_TAGS}
       ORDER BY tag_groups.kind, tag_groups.position, tag_groups.id, tags.position, tags.id`,
    )
    .all();
  for (const { sessionId, ...tag } of links) addToGroup(tags, sessionId, tag);
  return journal
    .prepare<[], { id: number; day: string; notes: string; screenshotCount: number }>(
      `SELECT id, day, notes, (${LIVE_SHOTS}) AS screenshotCount
       FROM sessions WHERE deleted_at IS NULL AND ${HAS_CONTENT} ORDER BY day`,
    )
    .all()
    .map(({ id, day, notes, screenshotCount }) => ({ day, notes, tags: tags.get(id) ?? [], screenshotCount }));
}

/** Moves the day's record to the Deleted bin with everything on it; false when the day had none. */
export function deleteSession(journal: Journal, day: string, now = new Date()): boolean {
  const { changes } = journal
    .prepare('UPDATE sessions SET deleted_at = ? WHERE day = ? AND deleted_at IS NULL')
    .run(now.toISOString(), day);
  return changes > 0;
}

export function listDeletedSessions(journal: Journal): DeletedSession[] {
  return journal
    .prepare<[], DeletedSession>(
      `SELECT id, day, notes, deleted_at AS deletedAt,
         (SELECT count(*) FROM ${LIVE_TAGS} WHERE session_id = sessions.id) AS tagCount,
         (${LIVE_SHOTS}) AS screenshotCount
       FROM sessions WHERE deleted_at IS NOT NULL ORDER BY deleted_at DESC, day DESC`,
    )
    .all();
}

/** Brings deleted days back, except where the day has a new record by now. */
export function restoreSessions(journal: Journal, ids: readonly number[]): { blockedDays: string[] } {
  return inTransaction(journal, () => {
    const find = journal
      .prepare<[number], string>('SELECT day FROM sessions WHERE id = ? AND deleted_at IS NOT NULL')
      .pluck();
    const restore = journal.prepare('UPDATE sessions SET deleted_at = NULL WHERE id = ?');
    // A day that looks empty to the trader must not keep the deleted one out. What it has in the bin goes over to that.
    const findEmpty = journal
      .prepare<[string], number>(`SELECT id FROM sessions WHERE day = ? AND deleted_at IS NULL AND NOT ${HAS_CONTENT}`)
      .pluck();
    const handOver = journal.prepare(
      `UPDATE screenshots SET session_id = @restored,
         position = position + (SELECT coalesce(max(position), 0) FROM screenshots WHERE session_id = @restored)
       WHERE session_id = @empty`,
    );
    const remove = journal.prepare('DELETE FROM sessions WHERE id = ?');
    const blockedDays: string[] = [];
    for (const id of ids) {
      const day = find.get(id);
      if (day === undefined) continue;
      const empty = findEmpty.get(day);
      if (empty !== undefined) {
        handOver.run({ restored: id, empty });
        remove.run(empty);
      }
      if (activeSessionId(journal, day) === undefined) restore.run(id);
      else blockedDays.push(day);
    }
    return { blockedDays };
  });
}

/** Removes deleted days for good and answers their screenshots' file names, for the caller to delete. */
export function purgeSessions(journal: Journal, ids: readonly number[]): string[] {
  return inTransaction(journal, () => {
    const shots = journal
      .prepare<[number], string>(
        `SELECT file_name FROM screenshots
         WHERE session_id = (SELECT id FROM sessions WHERE id = ? AND deleted_at IS NOT NULL)`,
      )
      .pluck();
    const remove = journal.prepare('DELETE FROM sessions WHERE id = ? AND deleted_at IS NOT NULL');
    return ids.flatMap((id) => {
      const files = shots.all(id);
      remove.run(id);
      return files;
    });
  });
}
