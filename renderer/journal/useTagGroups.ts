import { useEffect, useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { TagGroup } from '../../shared/trades/tags';

/** The trader's tag lists, read again whenever the key changes; null until the first answer. */
export function useTagGroups(reloadKey: string | number): TagGroup[] | null {
  const [groups, setGroups] = useState<TagGroup[] | null>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the key is what asks for a new reading
  useEffect(() => {
    let latest = true;
    kestrune.listTagGroups().then(
      (loaded) => {
        if (latest) setGroups(loaded);
      },
      () => {
        // The earlier lists stay in use; the next key asks again.
      },
    );
    return () => {
      latest = false;
    };
  }, [reloadKey]);

  return groups;
}
