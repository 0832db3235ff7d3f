import { Maximize2 } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { IconButton } from '../kit/buttons/IconButton';
import { ChartBox } from '../kit/charts/ChartBox';
import { EnlargedChart } from '../kit/charts/EnlargedChart';
import styles from './ExpandChart.module.css';

type ExpandChartProps = { title: string; hint: string; children: ReactNode };

/** Ends a chart's legend: opens the chart, given once more, over the page. */
export function ExpandChart({ title, hint, children }: ExpandChartProps) {
  const [shown, show] = useState<string>();
  const chart = (
    <ChartBox title={title} hint={hint}>
      {children}
    </ChartBox>
  );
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
