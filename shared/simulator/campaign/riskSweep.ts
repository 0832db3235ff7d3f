import type { Outcomes } from '../../edge/plan/tradingPlan';
import type { DayLimits, SimParams } from '../../edge/simulation/runRules';
import { simulate } from '../../edge/simulation/simulate';
import type { StoredTrade } from '../../trades/trade';
import { type ContractUnit, simDaysFrom } from '../days/simDaysFrom';
import { type TradedDays, tradedDays } from '../days/tradedDays';
import { type DayRules, underDayRules } from '../goals/underDayRules';
import { SEED } from './project';
import { type CampaignSummary, type Programme, simulateCampaign } from './simulateCampaign';

export const SWEEP_RUNS = 200;
/** The risks tried, as shares of the drawdown. */
export const SWEEP = [0.025, 0.05, 0.075, 0.1, 0.125, 0.15, 0.2, 0.25, 0.3] as const;

/** A risk per trade, and how campaigns went at it. */
export type SweepPoint = { risk: number; result: CampaignSummary };

/** What can be sized of the trader's days, and the rules that end a day by what the trades make at the risk tried. */
type SweptDays = { traded: TradedDays; dayRules: DayRules };

export type RiskSweepInput = SweptDays & { unit: ContractUnit; programme: Programme };

const RISK_STEP = 5;

export function sweptDays(
  trades: readonly StoredTrade[],
  dayLimits: DayLimits,
  { resultOf, rOf }: Outcomes,
): SweptDays {
  const { maxTradesPerDay, dailyLossLimit, dailyProfitTarget } = dayLimits;
  // A limit in R ends a day at the same trade at every risk, also where whole contracts risk more or less than that.
  const atAnyRisk: SimParams = {
    ...dayLimits,
    dailyLossLimit: null,
    dailyProfitTarget: null,
    startBalance: 0,
    sizing: { mode: 'fixed', risk: 1 },
  };
  const { taken } = simulate(trades, atAnyRisk, resultOf, rOf);
  return {
    traded: tradedDays(
      taken.map(({ trade }) => trade),
      resultOf,
    ),
    dayRules: { maxTrades: maxTradesPerDay, lossLimit: dailyLossLimit, profitStop: dailyProfitTarget },
  };
}

/**
 * The same trades at every risk of the sweep at which most of them are a whole contract at least; null when none can be
 * sized.
 */
export function riskSweep({ traded, dayRules, unit, programme }: RiskSweepInput): SweepPoint[] | null {
  const trades = traded.risks.length;
  if (trades === 0) return null;
  return SWEEP.flatMap((share) => {
    const risk = Math.max(1, Math.round((programme.evaluation.drawdown * share) / RISK_STEP)) * RISK_STEP;
    const { days, lessThanOne } = simDaysFrom(traded, { mode: 'fixed', risk, unit });
    if (lessThanOne > trades / 2) return [];
    const played = underDayRules({ ...traded, ...days }, dayRules);
    const result = simulateCampaign(played, programme, { runs: SWEEP_RUNS, seed: SEED });
    return result ? [{ risk, result }] : [];
  });
}

/**
 * Of the risks whose runs earn more than they cost the one with the best chance of a payout, of equal ones the lowest;
 * null when there is none. Without any fees the costs aren't known, and a mere payout would make the wildest risk the best.
 */
export function bestPoint(points: readonly SweepPoint[]): SweepPoint | null {
  const earning = points.filter(({ result }) => result.roi !== null && result.roi > 0);
  return earning.reduce<SweepPoint | null>(
    (best, point) => (best && best.result.payoutRate >= point.result.payoutRate ? best : point),
    null,
  );
}
