import { useMemo } from 'react';
import { bestOfEach } from '../../../shared/edge/bestOfEach';
import { chosenGroups } from '../../../shared/edge/plan/chosenGroups';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { markGroups } from '../../../shared/edge/plan/planQuestion';
import { riskLimit } from '../../../shared/edge/plan/riskLimit';
import { suggestedGroups } from '../../../shared/edge/plan/suggestedGroups';
import { NO_RULES, runPlan } from '../../../shared/edge/plan/tradingPlan';
import { average } from '../../../shared/stats/average';
import { performanceStats } from '../../../shared/stats/performanceStats';
import { initialRisk } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';
import { useDimensions } from '../../journal/useDimensions';
import { useStartingBalance } from '../../simulator/useStartingBalance';
import { useOnceDrawn } from '../useOnceDrawn';
import { useEdgeGroups } from './useEdgeGroups';
import { usePlan } from './usePlan';
import { useSizing } from './useSizing';
import { useTimingFigures } from './useTimingFigures';

export type Insights = ReturnType<typeof useInsights>;

const NO_GROUPS: readonly TagGroup[] = [];
const NO_TRADES: readonly StoredTrade[] = [];

/** Every figure that more than one section of the page uses, each worked out only when its own inputs change. */
export function useInsights(
  trades: readonly StoredTrade[],
  tagGroups: readonly TagGroup[] | null,
  prefs: InsightsPrefs,
) {
  const { counted: countedOf, value } = useResultUnit();
  const counted = useMemo(() => countedOf(trades), [countedOf, trades]);
  const overall = useMemo(() => performanceStats(counted, value), [counted, value]);
  const dimensions = useDimensions(counted, tagGroups);
  const groups = useEdgeGroups({ counted, dimensions, overall, prefs });
  // A frame later, when the searches above are under way beside the page.
  const timedTrades = useOnceDrawn(trades);
  const timing = useTimingFigures(timedTrades ?? NO_TRADES, prefs);
  const start = useStartingBalance(trades) ?? null;
  const limit = useMemo(() => riskLimit(prefs, start), [prefs, start]);
  const sizing = useSizing(trades, prefs, limit.share);
  const usualRisk = useMemo(() => average(trades.flatMap((trade) => initialRisk(trade) ?? [])), [trades]);

  const { byDimension, ranked, likely, customGroups } = groups;
  const highlights = useMemo(() => {
    const byId = new Map(byDimension.map(({ dimension, groups }) => [dimension.id, groups]));
    return bestOfEach(dimensions, byId, tagGroups ?? NO_GROUPS);
  }, [byDimension, dimensions, tagGroups]);

  const { minTrades, planChoices } = prefs;
  const usual = overall.winRate ?? 0;
  const chosen = useMemo(() => {
    const known = [
      ...byDimension.flatMap(({ groups }) => groups),
      ...(likely ? [...likely.wins, ...likely.losses] : []),
      ...customGroups.map(({ group }) => group),
    ];
    return chosenGroups(planChoices, known, counted, dimensions, { value, minTrades, usual });
  }, [planChoices, byDimension, likely, customGroups, counted, dimensions, value, minTrades, usual]);

  const { traded, withPartial, frequency, dayRules, partials } = timing;
  const { balance } = limit;
  const asTraded = useMemo(() => runPlan(traded, () => true, NO_RULES, balance), [traded, balance]);
  const suggested = useMemo(
    () => suggestedGroups(ranked, likely?.losses ?? [], planChoices),
    [ranked, likely, planChoices],
  );
  // Apart from what else is asked: it takes longest, and most settings don't change it.
  const haveGroups = timedTrades === trades && groups.isLikelyCurrent;
  const marks = useMemo(
    () => (haveGroups ? markGroups(traded.ordered, dimensions, chosen, suggested) : null),
    [haveGroups, traded, dimensions, chosen, suggested],
  );
  const riskShare = sizing.sizing?.suggested ?? 0;
  const isSized = sizing.isCurrent;
  const asked = useMemo(() => {
    if (!marks || !isSized) return null;
    const { pays } = partials;
    return {
      trades: traded,
      partial: withPartial,
      asTraded,
      dimensions,
      balance,
      minTrades,
      chosen,
      suggested,
      marks,
      offers: {
        riskShare,
        maxTradesPerDay: frequency.pays?.limit ?? null,
        dailyLossLimitR: dayRules.loss.pays?.limit ?? null,
        dailyProfitTargetR: dayRules.profit.pays?.limit ?? null,
        partial: pays && { share: pays.share, atR: pays.atR },
      },
    };
  }, [
    isSized,
    marks,
    traded,
    withPartial,
    asTraded,
    dimensions,
    balance,
    minTrades,
    chosen,
    suggested,
    riskShare,
    frequency,
    dayRules,
    partials,
  ]);
  const { shown, hasFailed } = usePlan(asked);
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
