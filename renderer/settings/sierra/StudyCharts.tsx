import { chartKey, type StudyChart } from '../../../shared/settings/study';
import styles from './StudyCharts.module.css';
import { ago } from './studyTexts';

type StudyChartsProps = { charts: readonly StudyChart[]; now: number };

/** The charts that have run the companion study, each with a dot that is lit while it does. */
export function StudyCharts({ charts, now }: StudyChartsProps) {
  if (charts.length === 0) return null;
  return (
    <ul className={styles.charts}>
      {charts.map((chart) => (
        <li key={chartKey(chart)} data-connected={chart.connected || undefined}>
          <b>{chart.symbol}</b>
          <span>{chart.account}</span>
          <span>
            {chart.connected ? 'Connected' : 'Not running'} · last seen {ago(chart.lastSeen, now)}
          </span>
        </li>
      ))}
    </ul>
  );
}
