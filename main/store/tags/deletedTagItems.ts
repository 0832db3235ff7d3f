import type { DeletedTagItem, TagGroupKind, TagItemSelection } from '../../../shared/trades/tags';
import type { Journal } from '../database';
import { inTransaction } from '../transaction';
import { assertUniqueGroupName, assertUniqueTagName } from './tagLists';

/** What waits in the Deleted bin, newest first; items of a deleted list come back with their list. */
export function listDeletedTagItems(journal: Journal): DeletedTagItem[] {
  const categories = journal
    .prepare<[], { id: number; name: string; itemCount: number; deletedAt: string }>(
      `SELECT id, name, deleted_at AS deletedAt, (SELECT count(*) FROM tags WHERE group_id = tag_groups.id) AS itemCount
       FROM tag_groups WHERE deleted_at IS NOT NULL ORDER BY id`,
    )
    .all()
    .map((row): DeletedTagItem => ({ kind: 'category', ...row }));
  const items = journal
    .prepare<[], { id: number; name: string; listName: string; deletedAt: string }>(
      `SELECT tags.id, tags.name, tag_groups.name AS listName, tags.deleted_at AS deletedAt
       FROM tags JOIN tag_groups ON tag_groups.id = tags.group_id
       WHERE tags.deleted_at IS NOT NULL AND tag_groups.deleted_at IS NULL ORDER BY tags.id`,
    )
    .all()
    .map((row): DeletedTagItem => ({ kind: 'item', ...row }));
  return [...categories, ...items].sort((a, b) => Date.parse(b.deletedAt) - Date.parse(a.deletedAt));
}

/** Brings the selection back; a name that is in use again is refused with a `TagError`, and nothing comes back. */
export function restoreTagItems(journal: Journal, { tagIds, groupIds }: TagItemSelection): void {
  inTransaction(journal, () => {
    for (const id of groupIds) {
      const group = journal
        .prepare<[number], { kind: TagGroupKind; name: string; deletedAt: string }>(
          'SELECT kind, name, deleted_at AS deletedAt FROM tag_groups WHERE id = ? AND deleted_at IS NOT NULL',
        )
        .get(id);
      if (!group) continue;
      assertUniqueGroupName(journal, group.kind, group.name, id);
      journal.prepare('UPDATE tag_groups SET deleted_at = NULL WHERE id = ?').run(id);
      // Items picked together with their list went in the same moment.
      journal
        .prepare('UPDATE tags SET deleted_at = NULL WHERE group_id = ? AND deleted_at = ?')
        .run(id, group.deletedAt);
    }
    for (const id of tagIds) {
      const tag = journal
        .prepare<[number], { groupId: number; name: string }>(
          'SELECT group_id AS groupId, name FROM tags WHERE id = ? AND deleted_at IS NOT NULL',
        )
        .get(id);
      if (!tag) continue;
      assertUniqueTagName(journal, tag.groupId, tag.name, id);
      journal.prepare('UPDATE tags SET deleted_at = NULL WHERE id = ?').run(id);
    }
  });
}

/** Removes what is in the bin for good, with its marks on trades and days. */
export function purgeTagItems(journal: Journal, { tagIds, groupIds }: TagItemSelection): void {
  inTransaction(journal, () => {
    const removeGroup = journal.prepare('DELETE FROM tag_groups WHERE id = ? AND deleted_at IS NOT NULL');
    const removeTag = journal.prepare('DELETE FROM tags WHERE id = ? AND deleted_at IS NOT NULL');
    for (const id of groupIds) removeGroup.run(id);
    for (const id of tagIds) removeTag.run(id);
  });
}
