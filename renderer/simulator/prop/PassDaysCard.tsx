/*
 * Charts how many trading days the simulated runs took to pass, leaving the drawing to
 * passDaysOption and the frame to ChartCard.
 */
import { useCallback } from 'react';
import type { ValueCount } from '../../../shared/simulator/campaign/countsByValue';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartCard } from './ChartCard';
import { passDaysOption } from './countOptions';

export function PassDaysCard({ days, runs }: { days: readonly ValueCount[]; runs: number }) {
  // Keeps the same function until the days or runs change, so other renders don't hand the chart a
  // new one.
  const build = useCallback((colors: ChartColors) => passDaysOption(colors, days, runs), [days, runs]);
  return (
    <ChartCard
      title="Days to pass"
      note="Trading days from the first evaluation to a pass, failed evaluations included."
      label="Trading days to pass an evaluation"
      build={build}
    />
  );
}
