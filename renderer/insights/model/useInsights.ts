import { startTransition, useEffect, useMemo, useState } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import { useJournal } from '../../journal/journal';
import { useResultUnit } from '../../journal/resultUnit';
import { useAccounts } from '../../journal/useAccounts';
import { useSessionTimes } from '../../journal/useSessionTimes';
import { useSettled } from '../../simulator/useSettled';
import { type Insights, type InsightsInputs, workOutInsights } from './workOutInsights';

const NO_GROUPS: readonly TagGroup[] = [];

type InsightsState = {
  /** Null until there are any, and when they could not be worked out. */
  insights: Insights | null;
  /** Whether this is what the trades and settings of this moment came to. */
  isCurrent: boolean;
};

/** The page's figures. They stay until all new ones can take their place at once. */
export function useInsights(
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
  filter: TradeFilter,
  prefs: InsightsPrefs,
): InsightsState {
  const { tagGroups } = useJournal();
  const unit = useResultUnit();
  const sessions = useSessionTimes();
  const accounts = useAccounts();
  const settled = useSettled(prefs);
  const inputs = useMemo(
    (): InsightsInputs | null =>
      accounts && {
        trades,
        allTrades,
        accounts,
        filter,
        unit,
        tagGroups: tagGroups ?? NO_GROUPS,
        sessions,
        prefs: asBefore(settled),
      },
    [trades, allTrades, accounts, filter, unit, tagGroups, sessions, settled],
  );

  const [done, setDone] = useState<{ inputs: InsightsInputs; insights: Insights | null } | null>(null);
  useEffect(() => {
    if (!inputs) return;
    const end = new AbortController();
    const take = (insights: Insights | null) => startTransition(() => setDone({ inputs, insights }));
    workOutInsights(inputs, end.signal).then(take, (error) => {
      reportError(error);
      take(null);
    });
    return () => end.abort();
  }, [inputs]);
  return { insights: done?.insights ?? null, isCurrent: done !== null && done.inputs === inputs };
}

let lastPrefs: InsightsPrefs | undefined;

/** The same object as at the last visit while it says the same: what was worked out is remembered by it. */
function asBefore(prefs: InsightsPrefs): InsightsPrefs {
  if (!lastPrefs || JSON.stringify(lastPrefs) !== JSON.stringify(prefs)) lastPrefs = prefs;
  return lastPrefs;
}
