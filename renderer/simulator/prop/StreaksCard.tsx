/*
 * Charts each run's longest losing streak as a spread over the runs, and names the record's own
 * longest in the note for comparison. The drawing is left to streaksOption.
 */
import { useCallback } from 'react';
import type { ValueCount } from '../../../shared/simulator/campaign/countsByValue';
import type { ChartColors } from '../../kit/charts/chartColors';
import { ChartCard } from './ChartCard';
import { streaksOption } from './countOptions';

type StreaksCardProps = { streaks: readonly ValueCount[]; runs: number; ownLongest: number };

export function StreaksCard({ streaks, runs, ownLongest }: StreaksCardProps) {
  // Depends on streaks and runs alone; ownLongest appears only in the note, so a change of it
  // needs no new chart.
  const build = useCallback((colors: ChartColors) => streaksOption(colors, streaks, runs), [streaks, runs]);
  return (
    <ChartCard
      title="Losing streaks"
      note={`The longest run of losing days in each simulated run, evaluations and funded account together. Your record’s longest: ${ownLongest} days.`}
      label="Longest losing streak per run"
      build={build}
    />
  );
}
