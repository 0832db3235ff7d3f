/*
 * Edits the lists and their items. A command runs in one transaction, where its case finds the
 * target row, checks the rules and writes; a broken rule throws a TagError. Deleting only stamps
 * deleted_at, so the rows stay for the bin to restore or purge. The two functions that add are
 * also called directly by the note import, inside a transaction of its own.
 */
import { type CategoryKind, gaugeMaxProblem, type TagCommand, tagNameProblem } from '../../../shared/trades/tags';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';
import { assertCategory, assertUniqueGroupName, assertUniqueTagName, findGroup, findTag, TagError } from './tagLists';

/** Carries out one edit of the lists; a `TagError` leaves everything as it was. */
export function applyTagCommand(journal: Journal, command: TagCommand, now = new Date()): void {
  // The time is taken once per command. A list and its items deleted together thus carry the
  // identical text, which restoreTagItems compares for equality to bring them back together.
  inTransaction(journal, () => apply(journal, command, now.toISOString()));
}

/** Answers the new list's id. */
export function addTagGroup(journal: Journal, name: string, kind: CategoryKind = 'checklist'): number {
  const trimmed = validName(name);
  assertUniqueGroupName(journal, kind, trimmed);
  // The new list goes last within its kind: after positions 1, 2 and 3 it gets 4. With no list of
  // the kind, max is null and coalesce makes it 1. Deleted lists count too, as the query doesn't
  // leave them out.
  const { lastInsertRowid } = journal
    .prepare(
      `INSERT INTO tag_groups (kind, name, position)
       SELECT ?, ?, coalesce(max(position), 0) + 1 FROM tag_groups WHERE kind = ?`,
    )
    .run(kind, trimmed, kind);
  return Number(lastInsertRowid);
}

/** Answers the new item's id. */
export function addTag(journal: Journal, groupId: number, name: string): number {
  // Called for its check alone; the result isn't used.
  findGroup(journal, groupId);
  const trimmed = validName(name);
  assertUniqueTagName(journal, groupId, trimmed);
  const { lastInsertRowid } = journal
    .prepare(
      `INSERT INTO tags (group_id, name, position)
       SELECT ?, ?, coalesce(max(position), 0) + 1 FROM tags WHERE group_id = ?`,
    )
    .run(groupId, trimmed, groupId);
  return Number(lastInsertRowid);
}

/**
 * Needs the caller's transaction: deleteItems and the reorders write row by row, and a refusal
 * halfway would otherwise leave part of the work done.
 */
function apply(journal: Journal, command: TagCommand, now: string): void {
  switch (command.type) {
    case 'addGroup':
      addTagGroup(journal, command.name, command.kind);
      return;
    case 'renameGroup': {
      const { id, kind } = findGroup(journal, command.groupId);
      assertCategory(kind, 'This list can’t be renamed.');
      const name = validName(command.name);
      // The list's own id goes along so that it doesn't count as a clash with itself, for instance
      // when only capitals change.
      assertUniqueGroupName(journal, kind, name, id);
      journal.prepare('UPDATE tag_groups SET name = ? WHERE id = ?').run(name, id);
      return;
    }
    case 'setSingleChoice': {
      const { id } = findGroup(journal, command.groupId);
      // The flag is turned into 0 or 1 because the database driver doesn't bind booleans.
      journal.prepare('UPDATE tag_groups SET single_choice = ? WHERE id = ?').run(Number(command.singleChoice), id);
      return;
    }
    case 'deleteGroup':
      deleteGroup(journal, command.groupId, now);
      return;
    case 'reorderGroups':
      reorderGroups(journal, command.groupIds);
      return;
    case 'addTag':
      addTag(journal, command.groupId, command.name);
      return;
    case 'renameTag': {
      const { id, groupId } = findTag(journal, command.tagId);
      const name = validName(command.name);
      assertUniqueTagName(journal, groupId, name, id);
      journal.prepare('UPDATE tags SET name = ? WHERE id = ?').run(name, id);
      return;
    }
    case 'setGauge': {
      const { id, group } = findTag(journal, command.tagId);
      assertCategory(group.kind, 'Only checklist items can be gauges.');
      // Null skips the range check and makes the gauge a plain item again.
      const problem = command.gaugeMax === null ? undefined : gaugeMaxProblem(command.gaugeMax);
      if (problem) throw new TagError(problem);
      journal
        .prepare('UPDATE tags SET gauge_max = ?, lower_is_better = ? WHERE id = ?')
        .run(command.gaugeMax, Number(command.lowerIsBetter), id);
      return;
    }
    case 'setRetired': {
      const { id } = findTag(journal, command.tagId);
      journal.prepare('UPDATE tags SET retired = ? WHERE id = ?').run(Number(command.retired), id);
      return;
    }
    case 'deleteTag':
      deleteTag(journal, command.tagId, now);
      return;
    case 'deleteItems':
      // Items first: a selection may hold a list together with its own items.
      for (const id of command.tagIds) deleteTag(journal, id, now);
      for (const id of command.groupIds) deleteGroup(journal, id, now);
      return;
    case 'reorderTags': {
      const { id } = findGroup(journal, command.groupId);
      // Retired items are among the live ones, so the command must list them too.
      const live = journal
        .prepare<[number], number>('SELECT id FROM tags WHERE group_id = ? AND deleted_at IS NULL')
        .pluck()
        .all(id);
      assertSameSet(command.tagIds, live);
      setPositions(journal, 'UPDATE tags SET position = ? WHERE id = ?', command.tagIds);
      return;
    }
  }
}

/**
 * The items keep their own deleted_at: those not deleted come back with the list, those deleted
 * earlier stay in the bin.
 */
function deleteGroup(journal: Journal, groupId: number, now: string): void {
  const { id, kind } = findGroup(journal, groupId);
  assertCategory(kind, 'This list can’t be deleted.');
  journal.prepare('UPDATE tag_groups SET deleted_at = ? WHERE id = ?').run(now, id);
}

function deleteTag(journal: Journal, tagId: number, now: string): void {
  const { id } = findTag(journal, tagId);
  journal.prepare('UPDATE tags SET deleted_at = ? WHERE id = ?').run(now, id);
}

/**
 * The first id sets the kind, and the ids must then be all live lists of that kind. An empty order
 * has no first id and is refused.
 */
function reorderGroups(journal: Journal, ids: readonly number[]): void {
  const [first] = ids;
  const refusal = 'These lists can’t be reordered.';
  if (first === undefined) throw new TagError(refusal);
  const { kind } = findGroup(journal, first);
  assertCategory(kind, refusal);
  const live = journal
    .prepare<[string], number>('SELECT id FROM tag_groups WHERE kind = ? AND deleted_at IS NULL')
    .pluck()
    .all(kind);
  assertSameSet(ids, live);
  setPositions(journal, 'UPDATE tag_groups SET position = ? WHERE id = ?', ids);
}

/**
 * The statement must take the position first and the id second. Ids 7, 3, 5 get the positions 1,
 * 2, 3.
 */
function setPositions(journal: Journal, sql: string, ids: readonly number[]): void {
  const update = journal.prepare(sql);
  ids.forEach((id, index) => {
    update.run(index + 1, id);
  });
}

/**
 * Passes when both hold the same ids in whatever order, without duplicates. If item 9 was added
 * meanwhile, 4, 6 against 4, 6, 9 fails on length; if 9 replaced 6, the lengths agree but 9 isn't
 * among the given ids.
 */
function assertSameSet(ids: readonly number[], live: readonly number[]): void {
  const given = new Set(ids);
  if (given.size === ids.length && ids.length === live.length && live.every((id) => given.has(id))) return;
  throw new TagError('The list changed while you were reordering. Please try again.');
}

/**
 * Callers must go on with the answer, not with their input: the uniqueness check and the stored
 * name both need the trimmed form.
 */
function validName(name: string): string {
  const problem = tagNameProblem(name);
  if (problem) throw new TagError(problem);
  return name.trim();
}
