import { useMemo } from 'react';
import type { Dimension } from '../../shared/edge/dimension';
import { groupRuleReasons } from '../../shared/edge/groupRules';
import { type PartialExit, withPartial } from '../../shared/edge/simulation/partialExit';
import { type SimRun, simulate } from '../../shared/edge/simulation/simulate';
import { type SimulatorSettings, simParamsOf } from '../../shared/simulator/settings/simulatorSettings';
import type { ValueFunction } from '../../shared/stats/valueFunction';
import { netPnl, type RMode, rValue } from '../../shared/trades/risk';
import type { StoredTrade } from '../../shared/trades/trade';
import { useUnlessEqual } from './useSettled';

/** The same trades twice: as they were, and under the rules. */
export type Simulation = {
  start: number;
  asTraded: SimRun;
  simulated: SimRun;
  /** What the group rules leave of the trades. */
  kept: readonly StoredTrade[];
  /** Why they leave out the others. */
  groupReasons: ReadonlyMap<StoredTrade, string>;
  /** A trade's result with the partial exit. */
  netOf: ValueFunction;
};

const AS_TRADED = {
  sizing: { mode: 'actual' },
  maxTradesPerDay: null,
  dailyLossLimit: null,
  dailyProfitTarget: null,
} as const;

export function useSimulation(
  trades: readonly StoredTrade[],
  dimensions: readonly Dimension[],
  settings: SimulatorSettings,
  start: number,
  rMode: RMode,
): Simulation {
  const { keep, skip, partial } = settings;
  const groupReasons = useMemo(
    () => groupRuleReasons(trades, dimensions, keep, skip),
    [trades, dimensions, keep, skip],
  );
  const kept = useMemo(() => trades.filter((trade) => !groupReasons.has(trade)), [trades, groupReasons]);

  const asTraded = useMemo(
    () => simulate(trades, { ...AS_TRADED, startBalance: start }, netPnl, (trade) => rValue(trade, rMode)),
    [trades, start, rMode],
  );
  const outcome = useMemo(() => outcomesUnder(partial, rMode), [partial, rMode]);
  const params = useUnlessEqual(simParamsOf(settings, start));
  const simulated = useMemo(() => simulate(kept, params, outcome.netOf, outcome.rOf), [kept, params, outcome]);
  return { start, asTraded, simulated, kept, groupReasons, netOf: outcome.netOf };
}

function outcomesUnder(partial: PartialExit | null, rMode: RMode) {
  return {
    netOf: (trade: StoredTrade) => (partial ? withPartial(trade, partial, rMode).net : netPnl(trade)),
    rOf: (trade: StoredTrade) => (partial ? withPartial(trade, partial, rMode).r : rValue(trade, rMode)),
  };
}
