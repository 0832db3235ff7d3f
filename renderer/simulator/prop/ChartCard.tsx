import type { ReactNode } from 'react';
import { EChart, type EChartProps } from '../../kit/charts/EChart';
import { classNames } from '../../kit/styles/classNames';
import box from '../Box.module.css';
import styles from './PropCharts.module.css';

type ChartCardProps = EChartProps & {
  title: string;
  note: ReactNode;
  tools?: ReactNode;
  /** In place of the chart while there is nothing to draw. */
  empty?: string | null;
};

/** A chart with a sentence on what it shows. */
export function ChartCard({ title, note, tools, empty, ...chart }: ChartCardProps) {
  return (
    <section className={classNames('card pane', styles.card)} aria-label={title} data-guide={title}>
      <header>
        <h3>{title}</h3>
        {tools}
      </header>
      <p className="small muted">{note}</p>
      <div className={styles.chart}>{empty ? <p className={box.empty}>{empty}</p> : <EChart {...chart} />}</div>
    </section>
  );
}
