import { useState } from 'react';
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

const NONE: Ids = new Set();

/** The items and categories that are ticked to be deleted together. */
export function usePicks(): Picks {
  const [tags, setTags] = useState(NONE);
  const [groups, setGroups] = useState(NONE);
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
