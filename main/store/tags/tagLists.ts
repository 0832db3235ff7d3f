import {
  type CategoryKind,
  isCategoryKind,
  TAG_GROUP_KINDS,
  type Tag,
  type TagGroup,
  type TagGroupKind,
} from '../../../shared/trades/tags';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';

/** A broken rule of the tag lists; the message is for the trader. */
export class TagError extends Error {
  override name = 'TagError';
}

type GroupRow = { id: number; kind: TagGroupKind; name: string; single_choice: number };
type TagRow = {
  id: number;
  group_id: number;
  name: string;
  gauge_max: number | null;
  lower_is_better: number;
  retired: number;
};

/** The live lists with their live items, retired ones included. */
export function listTagGroups(journal: Journal): TagGroup[] {
  const rows = journal.prepare<[], TagRow>('SELECT * FROM tags WHERE deleted_at IS NULL ORDER BY position, id').all();
  const tags = groupBy(rows.map(toTag), ({ groupId }) => groupId);
  return journal
    .prepare<[], GroupRow>('SELECT * FROM tag_groups WHERE deleted_at IS NULL ORDER BY position, id')
    .all()
    .map((row) => ({ ...toGroup(row), tags: tags.get(row.id) ?? [] }))
    .sort((a, b) => TAG_GROUP_KINDS.indexOf(a.kind) - TAG_GROUP_KINDS.indexOf(b.kind));
}

type FoundGroup = Omit<TagGroup, 'tags'>;
export type FoundTag = Tag & { group: FoundGroup };

export function findGroup(journal: Journal, id: number): FoundGroup {
  const row = journal
    .prepare<[number], GroupRow>('SELECT * FROM tag_groups WHERE id = ? AND deleted_at IS NULL')
    .get(id);
  if (!row) throw new TagError('That list no longer exists.');
  return toGroup(row);
}

/** The live item with its live list. */
export function findTag(journal: Journal, id: number): FoundTag {
  const row = journal
    .prepare<[number], TagRow>(
      `SELECT tags.* FROM tags JOIN tag_groups ON tag_groups.id = tags.group_id
       WHERE tags.id = ? AND tags.deleted_at IS NULL AND tag_groups.deleted_at IS NULL`,
    )
    .get(id);
  if (!row) throw new TagError('That item no longer exists.');
  return { ...toTag(row), group: findGroup(journal, row.group_id) };
}

export function assertUniqueGroupName(journal: Journal, kind: TagGroupKind, name: string, exceptId?: number): void {
  const taken = journal
    .prepare(
      `SELECT 1 FROM tag_groups
       WHERE kind = ? AND name = ? COLLATE NOCASE AND deleted_at IS NULL AND id IS NOT ?`,
    )
    .get(kind, name, exceptId ?? null);
  if (taken) throw new TagError(`There is already a category called “${name}”.`);
}

export function assertUniqueTagName(journal: Journal, groupId: number, name: string, exceptId?: number): void {
  const taken = journal
    .prepare(
      `SELECT 1 FROM tags
       WHERE group_id = ? AND name = ? COLLATE NOCASE AND deleted_at IS NULL AND id IS NOT ?`,
    )
    .get(groupId, name, exceptId ?? null);
  if (taken) throw new TagError(`“${name}” is already in this list.`);
}

/**
 * The item of that name in whatever capitals: as the trader's language has them, or else as the journal does, to which I
 * and i are one even in Turkish.
 */
export function findNamed<Item extends { name: string }>(items: readonly Item[], name: string): Item | undefined {
  return (
    items.find((item) => byName.compare(item.name, name) === 0) ??
    items.find((item) => item.name.toLowerCase() === name.toLowerCase())
  );
}

const byName = new Intl.Collator(undefined, { sensitivity: 'accent' });

export function assertCategory(kind: TagGroupKind, refusal: string): asserts kind is CategoryKind {
  if (!isCategoryKind(kind)) throw new TagError(refusal);
}

/** How many trades or trading days carry the item, those in the Deleted bin included. */
export function tagUsage(journal: Journal, tagId: number): number {
  return count(
    journal,
    `SELECT (SELECT count(*) FROM trade_tags WHERE tag_id = :id)
       + (SELECT count(*) FROM session_tags WHERE tag_id = :id)`,
    tagId,
  );
}

/** How many trades or trading days carry any item of the list, deleted items, trades and days included. */
export function groupUsage(journal: Journal, groupId: number): number {
  return count(
    journal,
    `WITH items AS (SELECT id FROM tags WHERE group_id = :id)
     SELECT (SELECT count(DISTINCT trade_id) FROM trade_tags WHERE tag_id IN items)
       + (SELECT count(DISTINCT session_id) FROM session_tags WHERE tag_id IN items)`,
    groupId,
  );
}

function count(journal: Journal, sql: string, id: number): number {
  return journal.prepare<[{ id: number }], number>(sql).pluck().get({ id }) ?? 0;
}

function toGroup(row: GroupRow): FoundGroup {
  return { id: row.id, kind: row.kind, name: row.name, singleChoice: row.single_choice === 1 };
}

function toTag(row: TagRow): Tag {
  return {
    id: row.id,
    groupId: row.group_id,
    name: row.name,
    gaugeMax: row.gauge_max,
    lowerIsBetter: row.lower_is_better === 1,
    retired: row.retired === 1,
  };
}
