import { useState } from 'react';

type Ids = ReadonlySet<number>;

export type Picks = {
  tags: Ids;
  groups: Ids;
  count: number;
  toggleTag: (id: number) => void;
  toggleGroup: (id: number) => void;
  clear: () => void;
};

const NONE: Ids = new Set();

/** The items and categories that are ticked to be deleted together. */
export function usePicks(): Picks {
  const [tags, setTags] = useState(NONE);
  const [groups, setGroups] = useState(NONE);
  return {
    tags,
    groups,
    count: tags.size + groups.size,
    toggleTag: (id) => setTags((now) => toggled(now, id)),
    toggleGroup: (id) => setGroups((now) => toggled(now, id)),
    clear() {
      setTags(NONE);
      setGroups(NONE);
    },
  };
}

function toggled(ids: Ids, id: number): Ids {
  const next = new Set(ids);
  if (!next.delete(id)) next.add(id);
  return next;
}
