/*
 * Merges what was entered on the study into the listed trade through prepared statements run in a
 * fixed order: the trade's own columns, its tags, its named values, then its screenshots. Tags and
 * values are copied, whereas the screenshots change owner.
 */
import type { JournalChanges } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import type { Twin } from './findTwins';

/** Gives a listed trade all that the trader has entered on its twin; where both have an entry, its own stays. */
export function entryTaker(journal: Journal): (twin: Twin) => void {
  // SQLite's max of two values gives NULL when either is NULL, so the listed trade ends up deleted
  // only if both were, with the greater deleted_at. In a single-choice group, a tag on the listed
  // trade that isn't deleted keeps the study's choice out. Moved screenshots go behind those
  // present: with positions up to 3, the study's 1 and 2 become 4 and 5.
  const statements = [
    `UPDATE trades AS listed SET
      deleted_with_account = max(listed.deleted_at, study.deleted_at) IS NOT NULL
        AND (listed.deleted_with_account OR study.deleted_with_account),
      deleted_at = max(listed.deleted_at, study.deleted_at),
      ${Object.values(JOINED_FIELDS).join(', ')},
      excursion_choice = COALESCE(listed.excursion_choice, study.excursion_choice)
    FROM trades AS study WHERE listed.id = @listedId AND study.id = @studyId`,
    `INSERT INTO trade_tags (trade_id, tag_id, score)
    SELECT @listedId, tag_id, score
    FROM trade_tags JOIN tags ON tags.id = tag_id JOIN tag_groups ON tag_groups.id = group_id
    WHERE trade_id = @studyId AND NOT EXISTS (
      SELECT 1 FROM trade_tags AS own JOIN tags AS chosen ON chosen.id = own.tag_id
      WHERE own.trade_id = @listedId AND (chosen.id = tags.id
        OR (single_choice AND chosen.group_id = tags.group_id AND chosen.deleted_at IS NULL)))`,
    `INSERT INTO trade_values (trade_id, name, value)
    SELECT @listedId, name, value FROM trade_values AS entered
    WHERE trade_id = @studyId AND NOT EXISTS (
      SELECT 1 FROM trade_values AS own WHERE own.trade_id = @listedId AND own.name = entered.name COLLATE NOCASE)`,
    `UPDATE screenshots SET trade_id = @listedId,
      position = position + (SELECT COALESCE(max(position), 0) FROM screenshots WHERE trade_id = @listedId)
    WHERE trade_id = @studyId`,
  ].map((sql) => journal.prepare(sql));
  return ({ study, listed }) => {
    for (const statement of statements) statement.run({ studyId: study.id, listedId: listed.id });
  };
}

/**
 * The Record type demands a merge rule for each key of JournalChanges. Two different notes are
 * joined with a blank line between them; equal or empty ones aren't doubled.
 */
const JOINED_FIELDS: Record<keyof JournalChanges, string> = {
  journalNote: `journal_note = CASE
    WHEN study.journal_note IN ('', listed.journal_note) THEN listed.journal_note
    WHEN listed.journal_note = '' THEN study.journal_note
    ELSE listed.journal_note || char(10, 10) || study.journal_note END`,
  bookmarked: 'bookmarked = max(listed.bookmarked, study.bookmarked)',
  stopOverride: 'stop_override = COALESCE(listed.stop_override, study.stop_override)',
  targetOverride: 'target_override = COALESCE(listed.target_override, study.target_override)',
  riskOverride: 'risk_override = COALESCE(listed.risk_override, study.risk_override)',
  commissionOverride: 'commission_override = COALESCE(listed.commission_override, study.commission_override)',
};
