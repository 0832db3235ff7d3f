/*
 * Frames one EChart in a titled ChartBox, derives the chart's label from that title and puts an
 * optional note under the plot.
 */
import { type ReactNode, useContext } from 'react';
import { ChartBox } from '../../kit/charts/ChartBox';
import { ChartFrameContext } from '../../kit/charts/chartFrame';
import { ZOOM_HINT } from '../../kit/charts/chartHints';
import { EChart, type EChartProps } from '../../kit/charts/EChart';
import styles from './ChartPane.module.css';

type ChartPaneProps = Omit<EChartProps, 'label'> & {
  title: string;
  hint: string;
  corner?: ReactNode;
  toolbar?: ReactNode;
  /** Says why the plot is empty. */
  note?: string | false;
};

/** A pane that holds one chart. */
export function ChartPane({ title, hint, corner, toolbar, note, ...chart }: ChartPaneProps) {
  const { large } = useContext(ChartFrameContext);
  // The zoom hint is added only in a large frame and only for a chart that was given pan and zoom
  // data.
  const moves = large && chart.panZoomData !== undefined;
  return (
    <ChartBox title={title} hint={moves ? hint + ZOOM_HINT : hint} corner={corner} toolbar={toolbar}>
      <EChart label={`${title} chart`} {...chart} />
      {note && <p className={styles.note}>{note}</p>}
    </ChartBox>
  );
}
