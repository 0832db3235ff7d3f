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
  sweep: LatestAnswer<SweepPoint[], null>;
  unit: ContractUnit;
  onUnitChange: (unit: ContractUnit) => void;
  onUseRisk: (risk: number) => void;
};

const NO_POINTS: readonly SweepPoint[] = [];

export function SweepCard({ sweep, unit, onUnitChange, onUseRisk }: SweepCardProps) {
  const points = sweep.latest?.answer ?? NO_POINTS;
  const isSized = points.some(({ result }) => result !== null);
  const best = bestPoint(points);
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
          The simulated trades at each fixed risk, in whole {unit === 'micro' ? 'micros' : 'full-size contracts'} (
          {SWEEP_RUNS} runs each).
          {best?.result &&
            ` ${formatCurrency(best.risk)} a trade gave the best chance of a payout: ${formatPercent(best.result.payoutRate)}.`}{' '}
          Click a point to use that risk in the simulator.
        </>
      }
      empty={
        isSized
          ? null
          : noProjectionText(sweep.isCurrent, sweep.failed, 'Needs trades with a stop (a risk) to size by.')
      }
      label="Chance of passing and of a payout by risk per trade"
      build={build}
      byColumn
      onPick={pickFrom(points, ({ risk }) => onUseRisk(risk))}
    />
  );
}
