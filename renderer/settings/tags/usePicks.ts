/*
 * Holds the ticked ids of items and categories in two sets, and hands out only those that the
 * current lists still contain.
 */
import { useState } from 'react';
import type { TagGroup } from '../../../shared/trades/tags';
import { toggledInSet } from '../../../shared/values/toggled';

type Ids = ReadonlySet<number>;

export type Picks = {
  tags: Ids;
  groups: Ids;
  count: number;
  toggleTag: (id: number) => void;
  toggleGroup: (id: number) => void;
  clear: () => void;
};

/**
 * Shared by both states as their empty value, so it must not be changed in place.
 */
const NONE: Ids = new Set();

/** The items and categories that are ticked to be deleted together, as far as the lists still hold them. */
export function usePicks(lists: readonly TagGroup[]): Picks {
  const [pickedTags, setTags] = useState(NONE);
  const [pickedGroups, setGroups] = useState(NONE);
  // Ids that have left the lists stay in state and are only filtered out here, so an item that
  // returns under the same id is ticked again unless the picks were cleared.
  const groups = among(pickedGroups, lists);
  const tags = among(
    pickedTags,
    lists.flatMap((list) => list.tags),
  );
  return {
    tags,
    groups,
    count: tags.size + groups.size,
    toggleTag: (id) => setTags((now) => toggledInSet(now, id)),
    toggleGroup: (id) => setGroups((now) => toggledInSet(now, id)),
    clear() {
      setTags(NONE);
      setGroups(NONE);
    },
  };
}

function among(picked: Ids, records: readonly { id: number }[]): Ids {
  return new Set(records.map(({ id }) => id).filter((id) => picked.has(id)));
}
