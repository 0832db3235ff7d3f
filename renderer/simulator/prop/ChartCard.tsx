import type { ReactNode } from 'react';
import { EChart, type EChartProps } from '../../kit/charts/EChart';
import { classNames } from '../../kit/controls/classNames';
import styles from './PropCharts.module.css';

type ChartCardProps = EChartProps & { title: string; note: ReactNode; tools?: ReactNode };

/** A chart with a sentence on what it shows. */
export function ChartCard({ title, note, tools, ...chart }: ChartCardProps) {
  return (
    <section className={classNames('card pane', styles.card)} aria-label={title} data-guide={title}>
      <header>
        <h3>{title}</h3>
        {tools}
      </header>
      <p className="small muted">{note}</p>
      <div className={styles.chart}>
        <EChart {...chart} />
      </div>
    </section>
  );
}
