import { type ContractUnit, simDaysFrom } from '../days/simDaysFrom';
import type { TradedDays } from '../days/tradedDays';
import { SEED } from './project';
import { type CampaignSummary, type Programme, simulateCampaign } from './simulateCampaign';

export const SWEEP_RUNS = 200;
/** The risks tried, as shares of the drawdown. */
export const SWEEP = [0.025, 0.05, 0.075, 0.1, 0.125, 0.15, 0.2, 0.25, 0.3] as const;

/** A risk per trade, and how campaigns went at it; null when no trade can be sized. */
export type SweepPoint = { risk: number; result: CampaignSummary | null };

export type RiskSweepInput = { traded: TradedDays; unit: ContractUnit; programme: Programme };

const RISK_STEP = 5;

/** The same trades at every risk of the sweep. */
export function riskSweep({ traded, unit, programme }: RiskSweepInput): SweepPoint[] {
  return SWEEP.map((share) => {
    const risk = Math.max(1, Math.round((programme.evaluation.drawdown * share) / RISK_STEP)) * RISK_STEP;
    const { days } = simDaysFrom(traded, { mode: 'fixed', risk, unit });
    return { risk, result: simulateCampaign(days, programme, { runs: SWEEP_RUNS, seed: SEED }) };
  });
}

/** The risk with the best chance of a payout, of equal ones the lowest; null when none brought one. */
export function bestPoint(points: readonly SweepPoint[]): SweepPoint | null {
  const chance = (point: SweepPoint | null) => point?.result?.payoutRate ?? 0;
  return points.reduce<SweepPoint | null>((best, point) => (chance(point) > chance(best) ? point : best), null);
}
