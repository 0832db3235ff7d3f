import { useCallback, useEffect, useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { TagGroup } from '../../shared/trades/tags';
import type { PageId } from './pages';
import { useTagGroups } from './useTagGroups';
import { type TradeList, useTrades } from './useTrades';

type PageJournal = TradeList & {
  tagGroups: TagGroup[] | null;
  /** Tells the page root that the journal changed, so that everything is loaded again. */
  reloadJournal: () => void;
};

/** What the pages know of the journal, kept in step with it. */
export function useJournal(page: PageId): PageJournal {
  const [dataVersion, setDataVersion] = useState(0);
  const reloadJournal = useCallback(() => setDataVersion((version) => version + 1), []);
  const list = useTrades(dataVersion);
  const tagGroups = useTagGroups(`${dataVersion}:${page}`);

  useEffect(() => {
    const subscriptions = [
      kestrune.onShotsAttached(reloadJournal),
      kestrune.onExcursionJob((job) => {
        if (!job.running && job.found > 0) reloadJournal();
      }),
    ];
    return () => {
      for (const stop of subscriptions) stop();
    };
  }, [reloadJournal]);

  return { ...list, tagGroups, reloadJournal };
}
