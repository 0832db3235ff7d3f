/*
 * Renders a button and, beside it, the enlarged view that the button opens. The title ties the two
 * together: it is the id of the one chart in the view and also the value kept in state while that
 * chart is open.
 */
import { Maximize2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { IconButton } from '../kit/buttons/IconButton';
import { ChartBox } from '../kit/charts/ChartBox';
import { EnlargedChart } from '../kit/charts/EnlargedChart';
import styles from './ExpandChart.module.css';

type ExpandChartProps = { title: string; hint: string; legend: ReactNode; children: ReactNode };

/** Ends a chart's legend: opens the chart, given once more with its legend, over the page. */
export function ExpandChart({ title, hint, legend, children }: ExpandChartProps) {
  // Undefined while nothing is enlarged. `EnlargedChart` gets the same setter, so it can change
  // what is shown without the button.
  const [shown, show] = useState<string>();
  const chart = (
    <ChartBox title={title} hint={hint} toolbar={<div className="legend small">{legend}</div>}>
      <div className={styles.chart}>{children}</div>
    </ChartBox>
  );
  // `shown` is matched with the chart by title, so the title has to stay the same while the chart
  // is open.
  return (
    <>
      <IconButton
        small
        icon={Maximize2}
        label={`Expand ${title}`}
        className={styles.expand}
        onClick={() => show(title)}
      />
      <EnlargedChart charts={[{ id: title, title, chart }]} shown={shown} onShow={show} />
    </>
  );
}
