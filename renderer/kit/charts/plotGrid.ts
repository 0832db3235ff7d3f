import type { Chart } from './echarts';

export type PlotRect = { x: number; y: number; width: number; height: number };
type GridModel = { coordinateSystem?: { getRect(): PlotRect } };
type AxisModel = { get(path: string | string[]): unknown };

/** Where the plot lies in the chart's box, in pixels. */
export function plotRect(chart: Chart): PlotRect | undefined {
  // biome-ignore lint/complexity/useLiteralKeys: the library tells the plot's place nowhere else
  const grid: GridModel | undefined = chart['getModel']()?.getComponent('grid', 0);
  return grid?.coordinateSystem?.getRect();
}

/** Whether a point of the chart's box lies in the plot; nothing does before the first drawing. */
export function isInPlot(chart: Chart, x: number, y: number): boolean {
  const plot = plotRect(chart);
  return plot !== undefined && x >= plot.x && x <= plot.x + plot.width && y >= plot.y && y <= plot.y + plot.height;
}

export function yAxisSide(chart: Chart): 'left' | 'right' {
  return axisSetting(chart, 'yAxis', 'position') === 'right' ? 'right' : 'left';
}

/** Whether the axis below counts its points. */
export function isCounted(chart: Chart): boolean {
  return Array.isArray(axisSetting(chart, 'xAxis', ['axisLabel', 'customValues']));
}

function axisSetting(chart: Chart, axis: 'xAxis' | 'yAxis', path: string | string[]): unknown {
  // biome-ignore lint/complexity/useLiteralKeys: asking for the whole option would copy every value
  const model: AxisModel | undefined = chart['getModel']()?.getComponent(axis, 0);
  return model?.get(path);
}
