/*
 * Shows the tabs and the chart boxes with fixed sample data, one box with a chart and one with a
 * text in the chart's place. The only state is the chosen tab, which decides the text of the
 * panel; the charts don't depend on it.
 */
import { useState } from 'react';
import { formatCurrencyWhole } from '../../shared/values/format';
import { ChartBox } from '../kit/charts/ChartBox';
import type { ChartColors } from '../kit/charts/chartColors';
import { baseOption, labelAxis, valueAxis } from '../kit/charts/chartOptions';
import { signedBars } from '../kit/charts/chartSeries';
import { EChart } from '../kit/charts/EChart';
import type { ChartOption } from '../kit/charts/echarts';
import { Tabs } from '../kit/choices/Tabs';
import { Part } from './Part';
import styles from './PartsPage.module.css';
import { SampleCharts } from './SampleCharts';

/**
 * `as const` keeps the ids as literal types, so the state below can only hold 'monthly' or
 * 'weekly'.
 */
const TABS = [
  { id: 'monthly', label: 'Monthly' },
  { id: 'weekly', label: 'Weekly' },
] as const;

export function ChartParts() {
  // The panel's id and its `aria-labelledby` are built from this id and the prefix `parts`, which
  // is also given to `Tabs`; change them together.
  const [tab, setTab] = useState<(typeof TABS)[number]['id']>('monthly');
  return (
    <>
      <Part title="Tabs">
        <Tabs tabs={TABS} active={tab} onChange={setTab} label="Reports" idPrefix="parts" />
        <p id={`parts-panel-${tab}`} role="tabpanel" aria-labelledby={`parts-tab-${tab}`}>
          The {tab} report
        </p>
      </Part>
      <Part title="Charts">
        <ChartBox title="Result by weekday" hint="The sum of each weekday’s trades." className={styles.chart}>
          <EChart label="Result by weekday" build={weekdayChart} />
        </ChartBox>
        <ChartBox title="Without trades" hint="What stands in an empty chart." className={styles.chart}>
          <p className="muted">No trades yet.</p>
        </ChartBox>
        <SampleCharts />
      </Part>
    </>
  );
}

/**
 * Labels and values are paired by position, so the second bar, -130, belongs to Tue. Standing
 * outside the component, the function stays the same one at each drawing.
 */
function weekdayChart(colors: ChartColors): ChartOption {
  return {
    ...baseOption(colors),
    xAxis: labelAxis(colors, ['Mon', 'Tue', 'Wed', 'Thu', 'Fri']),
    yAxis: valueAxis(colors, formatCurrencyWhole),
    series: [{ type: 'bar', data: signedBars(colors, [420, -130, 260, 90, -40]) }],
  };
}
