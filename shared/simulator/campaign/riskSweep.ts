import { type ContractUnit, simDaysFrom } from '../days/simDaysFrom';
import { sizableExits, type TradedDays } from '../days/tradedDays';
import { underDayRules } from '../goals/underDayRules';
import { type DayLimits, dayRulesAt } from '../settings/simulatorSettings';
import { SEED } from './project';
import { type CampaignSummary, type Programme, simulateCampaign } from './simulateCampaign';

export const SWEEP_RUNS = 200;
/** The risks tried, as shares of the drawdown. */
export const SWEEP = [0.025, 0.05, 0.075, 0.1, 0.125, 0.15, 0.2, 0.25, 0.3] as const;

/** A risk per trade, and how campaigns went at it. */
export type SweepPoint = { risk: number; result: CampaignSummary };

export type RiskSweepInput = { traded: TradedDays; unit: ContractUnit; dayLimits: DayLimits; programme: Programme };

const RISK_STEP = 5;

/**
 * The same trades at every risk of the sweep at which most of them are a whole contract at least; null when none can be
 * sized.
 */
export function riskSweep({ traded, unit, dayLimits, programme }: RiskSweepInput): SweepPoint[] | null {
  const exits = sizableExits(traded);
  const count = exits.ended.length;
  if (count === 0) return null;
  return SWEEP.flatMap((share) => {
    const risk = Math.max(1, Math.round((programme.evaluation.drawdown * share) / RISK_STEP)) * RISK_STEP;
    const { days, lessThanOne } = simDaysFrom(traded, { mode: 'fixed', risk, unit });
    if (lessThanOne > count / 2) return [];
    const played = underDayRules({ ...days, ...exits }, dayRulesAt(dayLimits, risk));
    const result = simulateCampaign(played, programme, { runs: SWEEP_RUNS, seed: SEED });
    return result ? [{ risk, result }] : [];
  });
}

/**
 * Of the risks whose runs earn more than they cost the one with the best chance of a payout, of equal ones the lowest;
 * null when there is none.
 */
export function bestPoint(points: readonly SweepPoint[]): SweepPoint | null {
  const earning = points.filter(({ result }) => result.net !== null && result.net.mean > 0);
  return earning.reduce<SweepPoint | null>(
    (best, point) => (best && best.result.payoutRate >= point.result.payoutRate ? best : point),
    null,
  );
}
