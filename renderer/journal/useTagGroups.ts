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
        // Filter, rows and figures are remembered by these lists: a copy would have them all worked out again.
        if (latest) setGroups((held) => (JSON.stringify(held) === JSON.stringify(loaded) ? held : loaded));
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
