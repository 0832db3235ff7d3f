/*
 * Gathers what the search for a plan needs into one object, which usePlan turns into the worker's
 * question. The trader's own choices become groups first, then suggestions are drawn from the
 * ranked ones, and both are marked on the trades. Each stage is memoized by itself, so a changed
 * setting redoes just the stages that read it. Null comes out until the timing figures, the likely
 * groups and the sizing all belong to the present trades.
 */
import { useMemo } from 'react';
import type { Dimension } from '../../../shared/edge/dimension';
import { chosenGroups } from '../../../shared/edge/plan/chosenGroups';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { markGroups } from '../../../shared/edge/plan/planQuestion';
import { suggestedGroups } from '../../../shared/edge/plan/suggestedGroups';
import { NO_RULES, runPlan } from '../../../shared/edge/plan/tradingPlan';
import type { PerformanceStats } from '../../../shared/stats/performanceStats';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';
import type { EdgeGroups } from './useEdgeGroups';
import type { PlanInputs } from './usePlan';
import type { SizingState } from './useSizing';
import type { TimingFigures } from './useTimingFigures';

type Figures = {
  counted: readonly StoredTrade[];
  dimensions: readonly Dimension[];
  overall: PerformanceStats;
  groups: EdgeGroups;
  timing: TimingFigures;
  prefs: InsightsPrefs;
  balance: number;
  sizing: SizingState;
  /** Whether the timing figures are of the trades of this moment. */
  isTimed: boolean;
};

/** What the search for a plan is asked; null until all of it is worked out. */
export function usePlanInputs(figures: Figures): PlanInputs | null {
  const { counted, dimensions, overall, groups, timing, prefs, balance, sizing, isTimed } = figures;
  const { value } = useResultUnit();
  const { byDimension, ranked, likely, customGroups, isLikelyCurrent } = groups;
  const { minTrades, planChoices } = prefs;
  // A missing win rate counts as 0 from here on.
  const usual = overall.winRate ?? 0;
  const chosen = useMemo(() => {
    // A choice is matched against groups from three sources. While likely is null its groups are
    // simply absent, and the memo runs again once they arrive.
    const known = [
      ...byDimension.flatMap(({ groups }) => groups),
      ...(likely ? [...likely.wins, ...likely.losses] : []),
      ...customGroups.map(({ group }) => group),
    ];
    return chosenGroups(planChoices, known, counted, dimensions, { value, minTrades, usual });
  }, [planChoices, byDimension, likely, customGroups, counted, dimensions, value, minTrades, usual]);

  const { traded, withPartial, frequency, dayRules, partials } = timing;
  // Lets each trade through and applies no rules, so the baseline comes from the same runPlan as
  // the planned run and the two can be compared.
  const asTraded = useMemo(() => runPlan(traded, () => true, NO_RULES, balance), [traded, balance]);
  const suggested = useMemo(
    () => suggestedGroups(ranked, likely?.losses ?? [], planChoices),
    [ranked, likely, planChoices],
  );
  // Apart from what else is asked: it takes longest, and most settings don't change it.
  const haveGroups = isTimed && isLikelyCurrent;
  // Null here holds back the whole result below, so no question is built from groups of earlier
  // trades.
  const marks = useMemo(
    () => (haveGroups ? markGroups(traded.ordered, dimensions, chosen, suggested) : null),
    [haveGroups, traded, dimensions, chosen, suggested],
  );
  // No suggestion becomes a share of 0 and doesn't block the search; only isSized does that.
  const riskShare = sizing.sizing?.suggested ?? 0;
  const isSized = sizing.isCurrent;
  // usePlan builds a new question whenever this object is a new one, so it must keep its identity
  // while nothing in it changed. Limits that didn't pay go in as null.
  return useMemo(() => {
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
}
