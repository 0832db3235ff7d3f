import { useMemo } from 'react';
import type { Dimension } from '../../../shared/edge/dimension';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { groupRuleReasons } from '../../../shared/edge/groupRules';
import { type PlanGroups, type PlanQuestion, planQuestion, planTrades } from '../../../shared/edge/plan/planQuestion';
import type { FoundPlan } from '../../../shared/edge/plan/searchPlan';
import { NO_PLAN, type PlanRules, rulesOf, runPlan, type TradingPlan } from '../../../shared/edge/plan/tradingPlan';
import { type PlanGains, planGains } from '../../../shared/edge/simulation/planGains';
import type { SimRun } from '../../../shared/edge/simulation/simulate';
import type { RMode } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useResultUnit } from '../../journal/resultUnit';
import { useLatestAnswer } from '../../kit/useLatestAnswer';
import { workerTask } from '../../kit/useWorker';

const PLAN_SEARCH = workerTask<PlanQuestion, FoundPlan | null>(
  () => new Worker(new URL('./planSearch.worker.ts', import.meta.url), { type: 'module' }),
);

/** A plan that beat how the trader traded, run in full. */
export type PickedPlan = {
  asTraded: SimRun;
  planned: SimRun;
  gains: PlanGains;
  balance: number;
  /** Why its groups leave trades out. */
  groupReasons: ReadonlyMap<StoredTrade, string>;
};

export type ShownPlan = {
  /** Without rules while none is picked. */
  plan: TradingPlan;
  groups: PlanGroups<EdgeGroup>;
  picked: PickedPlan | null;
};

type PlanInputs = {
  trades: readonly StoredTrade[];
  dimensions: readonly Dimension[];
  balance: number;
  minTrades: number;
  chosen: PlanGroups<EdgeGroup>;
  suggested: PlanGroups<EdgeGroup>;
  offers: PlanRules;
};

/** Searches beside the page for the plan that would have paid best. Null asks nothing for now; the last one stays. */
export function usePlan(inputs: PlanInputs | null): { shown: ShownPlan | null; hasFailed: boolean } {
  const { rMode } = useResultUnit();
  const { trades, offers } = inputs ?? {};
  const traded = useMemo(() => trades && planTrades(trades, null, rMode), [trades, rMode]);
  const offered = offers?.partial;
  const partial = useMemo(
    () => (trades && offered ? planTrades(trades, offered, rMode) : null),
    [trades, offered, rMode],
  );
  const asked = useMemo(
    () =>
      inputs && traded
        ? { question: planQuestion({ ...inputs, trades: traded, partial }), about: { ...inputs, rMode } }
        : null,
    [inputs, traded, partial, rMode],
  );
  const { latest, failed } = useLatestAnswer(PLAN_SEARCH, asked);

  const asTraded = useTradedRun(latest?.about);
  const shown = useMemo((): ShownPlan | null => {
    if (!latest) return null;
    const { answer, about } = latest;
    const { dimensions, balance, chosen, suggested } = about;
    if (!answer) return { plan: NO_PLAN, groups: chosen, picked: null };
    const groups = {
      focus: [...chosen.focus, ...suggested.focus.slice(0, answer.focus)],
      avoid: [...chosen.avoid, ...suggested.avoid.slice(0, answer.avoid)],
    };
    const [keep, skip] = [rulesOf(groups.focus), rulesOf(groups.avoid)];
    const groupReasons = groupRuleReasons(about.trades, dimensions, keep, skip);
    const kept = about.trades.filter((trade) => !groupReasons.has(trade));
    const planned = runPlan(kept, dimensions, { ...NO_PLAN, ...answer.rules }, balance, about.rMode);
    const gains = planGains(asTraded, planned);
    return {
      plan: { ...answer.rules, keep, skip },
      groups,
      picked: { asTraded, planned, gains, balance, groupReasons },
    };
  }, [latest, asTraded]);
  return { shown, hasFailed: failed };
}

type Traded = { trades: readonly StoredTrade[]; balance: number; rMode: RMode };
const NOTHING_TRADED: Traded = { trades: [], balance: 0, rMode: 'net' };

/** The same beside every plan. */
function useTradedRun({ trades, balance, rMode }: Traded = NOTHING_TRADED): SimRun {
  return useMemo(() => runPlan(trades, [], NO_PLAN, balance, rMode), [trades, balance, rMode]);
}
