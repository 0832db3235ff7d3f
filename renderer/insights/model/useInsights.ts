import { useMemo } from 'react';
import { bestOfEach } from '../../../shared/edge/bestOfEach';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { riskLimit } from '../../../shared/edge/plan/riskLimit';
import { average } from '../../../shared/stats/average';
import { performanceStats } from '../../../shared/stats/performanceStats';
import { initialRisk } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { useResultUnit } from '../../journal/resultUnit';
import { useDimensions } from '../../journal/useDimensions';
import { useStartingBalance } from '../../simulator/useStartingBalance';
import { useEdgeGroups } from './useEdgeGroups';
import { useFollowed } from './useFollowed';
import { usePlan } from './usePlan';
import { usePlanInputs } from './usePlanInputs';
import { useSizing } from './useSizing';
import { useTimingFigures } from './useTimingFigures';

export type Insights = ReturnType<typeof useInsights>;

const NO_GROUPS: readonly TagGroup[] = [];
const NO_TRADES: readonly StoredTrade[] = [];

/** Every figure that more than one section of the page uses, each worked out only when its own inputs change. */
export function useInsights(trades: readonly StoredTrade[], prefs: InsightsPrefs) {
  const { tagGroups } = useJournal();
  const { counted: countedOf, value } = useResultUnit();
  const counted = useMemo(() => countedOf(trades), [countedOf, trades]);
  const overall = useMemo(() => performanceStats(counted, value), [counted, value]);
  // Of all trades: the plan's rules sort those without a result in the unit too.
  const dimensions = useDimensions(trades);
  const groups = useEdgeGroups({ counted, dimensions, overall, prefs });
  // Not before the search above is under way: its workers get their question only while the page has nothing to do.
  const timedTrades = useFollowed(trades, groups.isSearchUnderWay);
  const timing = useTimingFigures(timedTrades ?? NO_TRADES, prefs);
  const start = useStartingBalance(trades) ?? null;
  const limit = useMemo(() => riskLimit(prefs, start), [prefs, start]);
  const sizing = useSizing(trades, prefs, limit.share);
  const usualRisk = useMemo(() => average(trades.flatMap((trade) => initialRisk(trade) ?? [])), [trades]);

  const { byDimension } = groups;
  const highlights = useMemo(() => {
    const byId = new Map(byDimension.map(({ dimension, groups }) => [dimension.id, groups]));
    return bestOfEach(dimensions, byId, tagGroups ?? NO_GROUPS);
  }, [byDimension, dimensions, tagGroups]);

  const inputs = usePlanInputs({
    counted,
    dimensions,
    overall,
    groups,
    timing,
    prefs,
    balance: limit.balance,
    sizing,
    isTimed: timedTrades === trades,
  });
  const { shown, hasFailed } = usePlan(inputs);
  return {
    prefs,
    counted,
    overall,
    dimensions,
    ...groups,
    highlights,
    /** Null until it is worked out for the first time. */
    timing: timedTrades && timing,
    sizing,
    start,
    limit,
    usualRisk,
    shown,
    hasFailed: hasFailed || groups.hasFailed || sizing.hasFailed,
  };
}
