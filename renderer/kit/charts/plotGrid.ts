import type { Chart } from './echarts';

export type PlotRect = { x: number; y: number; width: number; height: number };
type GridModel = { coordinateSystem?: { getRect(): PlotRect } };
type AxisModel = { get(name: 'position'): unknown };

/** Where the plot lies in the chart's box, in pixels. */
export function plotRect(chart: Chart): PlotRect | undefined {
  // biome-ignore lint/complexity/useLiteralKeys: the library tells the plot's place nowhere else
  const grid: GridModel | undefined = chart['getModel']()?.getComponent('grid', 0);
  return grid?.coordinateSystem?.getRect();
}

export function yAxisSide(chart: Chart): 'left' | 'right' {
  // biome-ignore lint/complexity/useLiteralKeys: asking for the whole option would copy every value
  const axis: AxisModel | undefined = chart['getModel']()?.getComponent('yAxis', 0);
  return axis?.get('position') === 'right' ? 'right' : 'left';
}
