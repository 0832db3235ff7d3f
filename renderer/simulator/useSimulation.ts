import { useCallback, useMemo } from 'react';
import type { Dimension } from '../../shared/edge/dimension';
import { type FirstTold, groupRuleReasons, keptSince } from '../../shared/edge/groupRules';
import { simParamsOf as asPlanned, NO_RULES, type Outcomes, outcomesUnder } from '../../shared/edge/plan/tradingPlan';
import { type EarlyExits, earlyExits, withoutEarlyExits } from '../../shared/edge/simulation/earlyExits';
import type { PartialExit } from '../../shared/edge/simulation/partialExit';
import { type DayLimits, runRules, type Sizing } from '../../shared/edge/simulation/runRules';
import { inEntryOrder, type SimRun, simulate } from '../../shared/edge/simulation/simulate';
import { type SimulatorSettings, simParamsOf } from '../../shared/simulator/settings/simulatorSettings';
import { byEntry } from '../../shared/trades/entryOrder';
import { initialRisk, netPnl, type RMode } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { useUnlessEqual } from './useSettled';

/** The same trades twice: as they were, and under the rules. */
export type Simulation = {
  start: number;
  asTraded: SimRun;
  /** As traded, but for the trades that the rules could never take: what the figures are held against. */
  comparable: SimRun;
  /** Where it begins, if trades came before anything told the groups to take. */
  since: FirstTold | null;
  /** It lacks the trades that the sizing can't take. */
  isOnlyWithRisk: boolean;
  simulated: SimRun;
  /** What the group rules leave of the trades. */
  kept: readonly StoredTrade[];
  /** Why they leave out the others. */
  groupReasons: ReadonlyMap<StoredTrade, string>;
  sizing: Sizing;
  dayLimits: DayLimits;
  /** A trade's result with the partial exit, in money and in R. */
  outcomes: Outcomes;
  /** What the partial exit takes the place of, and the net profit had nothing been taken off early; null without either. */
  instead: { partial: PartialExit; early: EarlyExits; net: number } | null;
};

export function useSimulation(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  settings: SimulatorSettings,
  start: number,
  usualRisk: number,
  rMode: RMode,
): Simulation {
  const { keep, skip, partial } = settings;
  const groupReasons = useMemo(
    () => groupRuleReasons(trades, dimensions, keep, skip),
    [trades, dimensions, keep, skip],
  );
  // The same list when nothing is left out: dimensions that arrive late then start no simulation anew.
  const kept = useMemo(
    () => (groupReasons.size === 0 ? trades : trades.filter((trade) => !groupReasons.has(trade))),
    [trades, groupReasons],
  );

  const replay = useCallback(
    // Nothing limits its days, so no R is asked for.
    (taken: readonly StoredTrade[]) => simulate(taken, asPlanned(NO_RULES, start), netPnl, () => null),
    [start],
  );
  const asTraded = useMemo(() => replay(trades), [replay, trades]);
  const isSized = settings.sizing !== 'actual';
  const since = useMemo(() => keptSince(trades, dimensions, keep), [trades, dimensions, keep]);
  const { comparable, isOnlyWithRisk } = useMemo(() => {
    const told = since ? trades.filter((trade) => byEntry(trade, since.trade) >= 0) : trades;
    const sizable = isSized ? told.filter((trade) => initialRisk(trade)) : told;
    const isOnlyWithRisk = sizable.length > 0 && sizable.length < told.length;
    const compared = isOnlyWithRisk ? sizable : told;
    return { comparable: compared === trades ? asTraded : replay(compared), isOnlyWithRisk };
  }, [replay, trades, since, asTraded, isSized]);

  const outcomes = useMemo(() => outcomesUnder(trades, partial, rMode), [trades, partial, rMode]);
  const params = useUnlessEqual(simParamsOf(settings, start, usualRisk));
  const simulated = useMemo(() => simulate(kept, params, outcomes.resultOf, outcomes.rOf), [kept, params, outcomes]);
  const instead = useMemo(() => {
    const early = partial && earlyExits(kept);
    if (!early) return null;
    const { resultOf, rOf } = outcomesUnder(trades, null, rMode);
    const { input } = inEntryOrder(kept.map(withoutEarlyExits), resultOf, rOf);
    return { partial, early, net: runRules(input, params).net };
  }, [trades, kept, partial, rMode, params]);
  const { startBalance, sizing, ...limits } = params;
  const dayLimits = useUnlessEqual(limits);
  return {
    start,
    asTraded,
    comparable,
    since,
    isOnlyWithRisk,
    simulated,
    kept,
    groupReasons,
    sizing,
    dayLimits,
    outcomes,
    instead,
  };
}
