/*
 * Writes and removes the marks that tie items to trades and sessions. Both kinds share the rules
 * in marker and differ in the SQL they hand it, and trades are also checked to be live. The item
 * comes from findTag, which refuses deleted ones and brings along the list whose single-choice
 * rule applies. setTradeTag and setTagOnTrades wrap lookup and writes in a transaction; the
 * markers open none themselves.
 */
import { gaugeScoreProblem, type TradeTagChange } from '../../../shared/trades/tags';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';
import { type FoundTag, findTag, TagError } from './tagLists';

/** Puts an item on a trade, or takes it off. */
export function setTradeTag(journal: Journal, change: TradeTagChange): void {
  inTransaction(journal, () => {
    const tag = findTag(journal, change.tagId);
    tradeMarker(journal)(change.tradeId, tag, change.selected, change.score);
  });
}

/** The same change on many trades; the first refusal undoes them all. */
export function setTagOnTrades(journal: Journal, tradeIds: readonly number[], tagId: number, selected: boolean): void {
  inTransaction(journal, () => {
    const tag = findTag(journal, tagId);
    const mark = tradeMarker(journal);
    // The score is null, so selecting a gauge this way is refused by scoreFor, while taking one
    // off works, as removal looks at no score.
    for (const id of tradeIds) mark(id, tag, selected, null);
  });
}

/** Prepared once for a batch of changes. A refused change has written nothing, so the batch may go on after it. */
type Marker = (ownerId: number, tag: FoundTag, selected: boolean, score: number | null) => void;

export function tradeMarker(journal: Journal): Marker {
  const isLive = journal.prepare('SELECT 1 FROM trades WHERE id = ? AND deleted_at IS NULL');
  const mark = marker(journal, TRADE_MARKS);
  return (tradeId, tag, selected, score) => {
    if (!isLive.get(tradeId)) throw new TagError('That trade no longer exists.');
    mark(tradeId, tag, selected, score);
  };
}

export function sessionMarker(journal: Journal): Marker {
  return marker(journal, SESSION_MARKS);
}

/**
 * The placeholders are filled by position: owner and tag first, then the list's id in removeOthers
 * or the score in put. A new set has to keep that order.
 */
type Statements = { find: string; remove: string; removeOthers: string; put: string };

/**
 * In removeOthers the subquery is true only for live items of the given list, so marks of other
 * lists and of deleted items stay.
 */
const TRADE_MARKS: Statements = {
  find: 'SELECT 1 FROM trade_tags WHERE trade_id = ? AND tag_id = ?',
  remove: 'DELETE FROM trade_tags WHERE trade_id = ? AND tag_id = ?',
  removeOthers: `DELETE FROM trade_tags WHERE trade_id = ? AND tag_id <> ?
    AND (SELECT group_id = ? AND deleted_at IS NULL FROM tags WHERE id = tag_id)`,
  put: `INSERT INTO trade_tags (trade_id, tag_id, score) VALUES (?, ?, ?)
    ON CONFLICT (trade_id, tag_id) DO UPDATE SET score = excluded.score`,
};

const SESSION_MARKS: Statements = {
  find: 'SELECT 1 FROM session_tags WHERE session_id = ? AND tag_id = ?',
  remove: 'DELETE FROM session_tags WHERE session_id = ? AND tag_id = ?',
  removeOthers: `DELETE FROM session_tags WHERE session_id = ? AND tag_id <> ?
    AND (SELECT group_id = ? AND deleted_at IS NULL FROM tags WHERE id = tag_id)`,
  put: `INSERT INTO session_tags (session_id, tag_id, score) VALUES (?, ?, ?)
    ON CONFLICT (session_id, tag_id) DO UPDATE SET score = excluded.score`,
};

function marker(journal: Journal, statements: Statements): Marker {
  const find = journal.prepare(statements.find);
  const remove = journal.prepare(statements.remove);
  const removeOthers = journal.prepare(statements.removeOthers);
  const put = journal.prepare(statements.put);
  return (ownerId, tag, selected, score) => {
    if (!selected) {
      remove.run(ownerId, tag.id);
      return;
    }
    if (tag.retired && !find.get(ownerId, tag.id)) throw new TagError(`“${tag.name}” is retired.`);
    // The score is settled before anything is written. Were removeOthers to run first, a refused
    // score would already have cost the owner its previous choice.
    const stored = scoreFor(tag, score);
    if (tag.group.singleChoice) removeOthers.run(ownerId, tag.id, tag.groupId);
    put.run(ownerId, tag.id, stored);
  };
}

function scoreFor(tag: FoundTag, score: number | null): number | null {
  if (tag.gaugeMax === null) return null;
  if (score === null) throw new TagError(`Give “${tag.name}” a score.`);
  const problem = gaugeScoreProblem(score, tag.gaugeMax);
  if (problem) throw new TagError(problem);
  return score;
}
