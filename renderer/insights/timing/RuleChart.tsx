import { useCallback } from 'react';
import { type ChartColors, signColor } from '../../kit/charts/chartColors';
import { referenceLines } from '../../kit/charts/chartMarks';
import { baseOption, labelAxis, valueAxis } from '../../kit/charts/chartOptions';
import { axisTooltip } from '../../kit/charts/chartTooltips';
import { EChart } from '../../kit/charts/EChart';
import styles from './RuleChart.module.css';

/** One tried rule: what it is called on the axis, what it made, and what its tooltip says. */
type RuleBar = { label: string; total: number; tip: string };

type RuleChartProps = {
  /** Held stable, like `format`: new ones draw the chart again. */
  bars: readonly RuleBar[];
  /** The place of the rule that paid best; -1 for none. */
  best: number;
  /** What the rules are held against. */
  baseline?: number;
  /** Under the axis. */
  name: string;
  label: string;
  format: (total: number) => string;
};

/** What each of several limits would have made. */
export function RuleChart({ bars, best, baseline, name, label, format }: RuleChartProps) {
  const build = useCallback(
    (colors: ChartColors) => ({
      ...baseOption(colors),
      grid: { ...baseOption(colors).grid, left: 0, right: 0, bottom: 2 },
      tooltip: { ...axisTooltip(colors, (place) => bars[place]?.tip ?? ''), axisPointer: { type: 'shadow' as const } },
      xAxis: labelAxis(
        colors,
        bars.map(({ label }) => label),
      ),
      yAxis: valueAxis(colors, format),
      series: {
        type: 'bar' as const,
        barMaxWidth: 26,
        data: bars.map(({ total }, place) => ({
          value: total,
          itemStyle: {
            color: place === best ? colors.accent : signColor(colors, total),
            opacity: place === best || total < 0 ? 1 : 0.6,
            borderRadius: total < 0 ? [0, 0, 4, 4] : [4, 4, 0, 0],
          },
        })),
        markLine: baseline === undefined ? undefined : referenceLines(colors, { at: baseline }),
      },
    }),
    [bars, best, baseline, format],
  );
  return (
    <div className={styles.box}>
      <div className={styles.chart}>
        <EChart label={label} build={build} />
      </div>
      <p className={styles.name}>{name}</p>
    </div>
  );
}
