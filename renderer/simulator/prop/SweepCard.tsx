/*
 * Charts how the trades would fare at a series of fixed risks and names the best one, with a
 * switch for the contract unit. The sweep is computed elsewhere and comes in as an answer that may
 * be pending, null or empty, each with its own text in place of the chart. Clicking a point passes
 * its risk to onUseRisk.
 */
import { useCallback } from 'react';
import { bestPoint, SWEEP_RUNS, type SweepPoint } from '../../../shared/simulator/campaign/riskSweep';
import type { ContractUnit } from '../../../shared/simulator/days/simDaysFrom';
import { CONTRACT_UNITS } from '../../../shared/simulator/settings/simPropSettings';
import { formatCurrency, formatPercent } from '../../../shared/values/format';
import type { LatestAnswer } from '../../kit/background/useLatestAnswer';
import type { ChartColors } from '../../kit/charts/chartColors';
import { pickFrom } from '../../kit/charts/pickFrom';
import { Segmented } from '../../kit/choices/Segmented';
import { noProjectionText } from '../CompareTable';
import { ChartCard } from './ChartCard';
import { sweepOption } from './sweepOption';

type SweepCardProps = {
  sweep: LatestAnswer<SweepPoint[] | null, null>;
  unit: ContractUnit;
  onUnitChange: (unit: ContractUnit) => void;
  onUseRisk: (risk: number) => void;
};

/**
 * One shared array, since a new [] on each render would change points and with it the memoised
 * build.
 */
const NO_POINTS: readonly SweepPoint[] = [];

export function SweepCard({ sweep, unit, onUnitChange, onUseRisk }: SweepCardProps) {
  // Null and an empty array mean different things here. An empty array is truthy, so it gives the
  // text on trades below one contract; null gives the text on trades without a risk.
  const answer = sweep.latest?.answer;
  const points = answer ?? NO_POINTS;
  const build = useCallback((colors: ChartColors) => sweepOption(colors, points), [points]);
  return (
    <ChartCard
      title="Best risk per trade"
      tools={
        <Segmented
          tight
          label="Contracts"
          options={CONTRACT_UNITS}
          value={unit}
          onChange={(next) => onUnitChange(next)}
        />
      }
      note={
        <>
          Your trades at each fixed risk, in whole contracts, under the day rules ({SWEEP_RUNS} runs each).
          {points.length > 0 && ` ${bestText(points)} Click a point to use that risk.`}
        </>
      }
      empty={
        points.length > 0
          ? null
          : noProjectionText(
              sweep.isCurrent,
              sweep.failed,
              answer
                ? 'Most trades are less than one contract at every risk tried.'
                : 'Needs trades with a stop (a risk) to size by.',
            )
      }
      label="Chance of passing and of a payout by risk per trade"
      build={build}
      byColumn
      onPick={pickFrom(points, ({ risk }) => onUseRisk(risk))}
    />
  );
}

/**
 * Expects at least one point, as every() is true of an empty list and would ask for fees. Fees are
 * checked first: without them no point has a return on its cost, and the trader should hear that
 * instead of that nothing earned more than it cost.
 */
function bestText(points: readonly SweepPoint[]): string {
  if (points.every(({ result }) => result.roi === null)) return 'Enter the fees in the rules to see the best one.';
  const best = bestPoint(points);
  if (!best) return 'None earned more than it cost, so none is best.';
  const chance = formatPercent(best.result.payoutRate);
  return `Best of those that earn more than they cost: ${formatCurrency(best.risk)}, with a payout in ${chance} of runs.`;
}
