/*
 * Draws equity points by giving EChart a function that builds the chart's options from its
 * colours.
 */
import { useCallback } from 'react';
import type { EquityPoint } from '../../../shared/stats/equityCurve';
import { useResultUnit } from '../../journal/resultUnit';
import type { ChartColors } from '../../kit/charts/chartColors';
import { EChart } from '../../kit/charts/EChart';
import { equityOption } from './equityOption';

/** The running result, trade by trade. */
export function EquityChart({ points }: { points: readonly EquityPoint[] }) {
  const result = useResultUnit();
  // Keeps its identity until the points or the unit object change, so other renders hand EChart
  // the same function.
  const build = useCallback((colors: ChartColors) => equityOption(colors, points, result), [points, result]);
  return <EChart build={build} label="Cumulative P&L chart" />;
}
