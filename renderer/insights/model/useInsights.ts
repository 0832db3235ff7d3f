import { startTransition, useEffect, useMemo, useState } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { useJournal } from '../../journal/journal';
import { useResultUnit } from '../../journal/resultUnit';
import { useSessionTimes } from '../../journal/useSessionTimes';
import { useSettled } from '../../simulator/useSettled';
import { useStartingBalance } from '../../simulator/useStartingBalance';
import { type Insights, type InsightsInputs, workOutInsights } from './workOutInsights';

const NO_GROUPS: readonly TagGroup[] = [];

type InsightsState = {
  /** Null until there are any. */
  insights: Insights | null;
  /** Whether they are all there, and those of this moment. */
  isCurrent: boolean;
};

/** The page's figures. Those of other trades or another unit stay until all new ones can take their place at once. */
export function useInsights(trades: readonly StoredTrade[], filter: TradeFilter, prefs: InsightsPrefs): InsightsState {
  const { tagGroups } = useJournal();
  const unit = useResultUnit();
  const sessions = useSessionTimes();
  const start = useStartingBalance(trades);
  const settled = useSettled(prefs);
  const inputs = useMemo(
    (): InsightsInputs | null =>
      start === undefined
        ? null
        : { trades, filter, unit, tagGroups: tagGroups ?? NO_GROUPS, sessions, start, prefs: asBefore(settled) },
    [trades, filter, unit, tagGroups, sessions, start, settled],
  );

  const [insights, setInsights] = useState<Insights | null>(null);
  const [done, setDone] = useState<InsightsInputs | null>(null);
  useEffect(() => {
    if (!inputs) return;
    const end = new AbortController();
    const follow = async () => {
      for await (const next of workOutInsights(inputs, end.signal)) {
        startTransition(() => setInsights((held) => following(held, next)));
      }
      startTransition(() => setDone(inputs));
    };
    follow().catch((error) => {
      // For the page to say so.
      setInsights(() => {
        throw error;
      });
    });
    return () => end.abort();
  }, [inputs]);
  return { insights, isCurrent: done !== null && done === inputs };
}

/** While the searches go on, their last answers stay with the trades that they are about. */
function following(held: Insights | null, next: Insights): Insights {
  const isWhole = ({ shown, hasFailed }: Insights) => shown !== null || hasFailed;
  if (!held || isWhole(next)) return next;
  if (held.trades === next.trades && held.unit === next.unit) {
    return { ...next, likely: held.likely, shown: held.shown };
  }
  return isWhole(held) ? held : next;
}

let lastPrefs: InsightsPrefs | undefined;

/** The same object as at the last visit while it says the same: what was worked out is remembered by it. */
function asBefore(prefs: InsightsPrefs): InsightsPrefs {
  if (!lastPrefs || JSON.stringify(lastPrefs) !== JSON.stringify(prefs)) lastPrefs = prefs;
  return lastPrefs;
}
