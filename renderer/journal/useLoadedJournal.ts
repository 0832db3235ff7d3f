/*
 * Joins the trades and the tag groups under one version number. Events from the back end raise it,
 * and both are then read again.
 */
import { useCallback, useEffect, useState } from 'react';
import { kestrune } from '../../bridge/client';
import type { Journal } from './journal';
import type { PageId } from './pages';
import { useTagGroups } from './useTagGroups';
import { type TradeList, useTrades } from './useTrades';

/** Loads what the window knows of the journal, and keeps it in step. */
export function useLoadedJournal(page: PageId): TradeList & Journal {
  const [dataVersion, setDataVersion] = useState(0);
  const reloadJournal = useCallback(() => setDataVersion((version) => version + 1), []);
  const list = useTrades(dataVersion);
  // A change of page reads the tag groups again too, but not the trades.
  const tagGroups = useTagGroups(`${dataVersion}:${page}`);

  useEffect(() => {
    const subscriptions = [
      kestrune.onTradesChanged(reloadJournal),
      kestrune.onShotsAttached(reloadJournal),
      kestrune.onExcursionJob((job) => {
        // Only a job that has ended and found something is worth a new load.
        if (!job.running && job.found > 0) reloadJournal();
      }),
    ];
    return () => {
      for (const stop of subscriptions) stop();
    };
  }, [reloadJournal]);

  return { ...list, tagGroups, reloadJournal };
}
