import { useMemo } from 'react';
import type { Dimension } from '../../../shared/edge/dimension';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { groupRuleReasons } from '../../../shared/edge/groupRules';
import type { GroupMarks, PlanGroups, PlanQuestion } from '../../../shared/edge/plan/planQuestion';
import { joinSearch, type PlanSearch, splitSearch } from '../../../shared/edge/plan/searchPlan';
import { NO_PLAN, type PlanRules, rulesOf, runPlan, type TradingPlan } from '../../../shared/edge/plan/tradingPlan';
import { type PlanGains, planGains } from '../../../shared/edge/simulation/planGains';
import type { OrderedTrades, SimRun } from '../../../shared/edge/simulation/simulate';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';

const PLAN_SEARCH = workerTask<PlanQuestion, PlanSearch>(
  () => new Worker(new URL('./planSearch.worker.ts', import.meta.url), { type: 'module' }),
  { split: splitSearch, join: joinSearch },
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
  /** While none is picked: plans would beat how the trader traded, but with fewer trades than this. */
  beatenByFewerThan: number | null;
};

export type PlanInputs = {
  trades: OrderedTrades;
  /** The same trades with the partial exit that is offered. */
  partial: OrderedTrades | null;
  asTraded: SimRun;
  dimensions: readonly Dimension[];
  balance: number;
  minTrades: number;
  chosen: PlanGroups<EdgeGroup>;
  suggested: PlanGroups<EdgeGroup>;
  /** What these groups leave of the trades. */
  marks: GroupMarks;
  offers: PlanRules;
};

/** Searches beside the page for the plan that would have paid best. Null asks nothing for now; the last one stays. */
export function usePlan(inputs: PlanInputs | null): { shown: ShownPlan | null; hasFailed: boolean } {
  const asked = useMemo(() => inputs && { question: questionOf(inputs), about: inputs }, [inputs]);
  const { latest, failed } = useLatestAnswer(PLAN_SEARCH, asked);
  const shown = useMemo((): ShownPlan | null => {
    if (!latest) return null;
    const { answer, about } = latest;
    const { trades, partial, asTraded, dimensions, balance, chosen, suggested } = about;
    const found = answer.plan;
    if (!found) {
      const beatenByFewerThan = answer.isBeatenByFew ? about.minTrades : null;
      return { plan: NO_PLAN, groups: chosen, picked: null, beatenByFewerThan };
    }
    const groups = {
      focus: [...chosen.focus, ...suggested.focus.slice(0, found.focus)],
      avoid: [...chosen.avoid, ...suggested.avoid.slice(0, found.avoid)],
    };
    const { rules } = found;
    const [keep, skip] = [rulesOf(groups.focus), rulesOf(groups.avoid)];
    const groupReasons = groupRuleReasons(trades.ordered, dimensions, keep, skip);
    const underRules = (rules.partial && partial) || trades;
    const planned = runPlan(underRules, (trade) => !groupReasons.has(trade), rules, balance);
    const gains = planGains(asTraded, planned);
    const picked = { asTraded, planned, gains, balance, groupReasons };
    return { plan: { ...rules, keep, skip }, groups, picked, beatenByFewerThan: null };
  }, [latest]);
  return { shown, hasFailed: failed };
}

function questionOf({ trades, partial, marks, balance, minTrades, offers }: PlanInputs): PlanQuestion {
  return { balance, minTrades, offers, trades: trades.input, partial: partial?.input ?? null, ...marks };
}
