/*
 * Lays out the four charts and shows one of them enlarged on request. CHARTS sets their order, and
 * each title doubles as the id that onEnlarge passes up and enlarged brings back down. The same
 * chart elements go to the grid and to EnlargedChart, so both draw from the same props.
 */
import { type ComponentType, memo } from 'react';
import { EnlargedChart } from '../../kit/charts/EnlargedChart';
import { ExpandableChart } from '../../kit/charts/ExpandableChart';
import { classNames } from '../../kit/styles/classNames';
import { AccountPnlChart } from './AccountPnlChart';
import { MoneyFlowChart } from './MoneyFlowChart';
import { MonthlyChart } from './MonthlyChart';
import styles from './PropCharts.module.css';
import { hasManyAccounts, type PropChartProps } from './propChart';
import { RoomChart } from './RoomChart';

/**
 * Titles must differ from one another, as they serve as React keys and as the ids by which a chart
 * is enlarged.
 */
const CHARTS: readonly { title: string; Chart: ComponentType<PropChartProps> }[] = [
  { title: 'Payouts vs costs', Chart: MoneyFlowChart },
  { title: 'Monthly P&L', Chart: MonthlyChart },
  { title: 'P&L by account', Chart: AccountPnlChart },
  { title: 'Drawdown room left', Chart: RoomChart },
];

type PropChartsProps = Omit<PropChartProps, 'title'> & {
  /** The title of the chart shown large. */
  enlarged: string | undefined;
  onEnlarge: (title: string | undefined) => void;
  /** Off while something opened from a chart is on top. */
  keysActive: boolean;
};

/** The money and the results of the accounts; nothing before the first trade. */
export const PropCharts = memo(function PropCharts({ enlarged, onEnlarge, keysActive, ...props }: PropChartsProps) {
  // One account with a trading day is enough to show the charts. With no reports at all, every
  // returns true, so nothing is shown then either.
  if (props.reports.every(({ status }) => status.days.length === 0)) return null;
  const charts = CHARTS.map(({ title, Chart }) => ({ id: title, title, chart: <Chart title={title} {...props} /> }));
  return (
    <div className={classNames(styles.charts, hasManyAccounts(props.reports) && styles.long)}>
      {charts.map(({ id, chart }) => (
        <ExpandableChart key={id} onExpand={() => onEnlarge(id)}>
          {chart}
        </ExpandableChart>
      ))}
      <EnlargedChart charts={charts} shown={enlarged} onShow={onEnlarge} keysActive={keysActive} />
    </div>
  );
});
