import { ownScript } from '../background/ownScript';
import type { ChartColors } from './chartColors';
import styles from './EChart.module.css';
import type { ChartOption } from './echarts';
import type { PanZoomData } from './panZoomView';
import { usePixelDensity } from './usePixelDensity';

/** A part of a chart that was clicked. */
export type ChartPick = {
  /** For a column, the nearest place to the pointer: it may lie outside the series. */
  dataIndex: number;
  seriesIndex: number;
  /** For a column, the value under the pointer. */
  y?: number;
};

export type EChartProps = {
  /** Held stable unless what it draws changed: every new function builds the chart again. */
  build: (colors: ChartColors) => ChartOption;
  label: string;
  onPick?: (pick: ChartPick) => void;
  /** A click anywhere in the plot picks the column under it, in place of only the drawn items. */
  byColumn?: boolean;
  /** Given when the chart is first shown, it moves and zooms. */
  panZoomData?: PanZoomData;
};

/** Draws a chart in a box that fills its parent. */
export function EChart(props: EChartProps) {
  // A canvas keeps the sharpness that it was made with.
  return <ChartDrawing key={usePixelDensity()} {...props} />;
}

/** What draws the charts is as large as all the rest, and comes once the figures beside them are on the screen. */
const ChartDrawing = ownScript(async () => {
  await new Promise(requestAnimationFrame);
  return (await import('./ChartDrawing')).ChartDrawing;
}, EmptyChart);

function EmptyChart({ label }: EChartProps) {
  return <div role="img" aria-label={label} aria-busy="true" className={styles.chart} />;
}
