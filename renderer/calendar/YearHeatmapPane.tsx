import { useResultUnit } from '../journal/resultUnit';
import { YearHeatmap, type YearHeatmapProps } from './YearHeatmap';

/** The heatmap as a card of its own; `period` says which twelve months it shows. */
export function YearHeatmapPane({ period, ...heatmap }: YearHeatmapProps & { period: string }) {
  const { title } = useResultUnit();
  return (
    <section className="card pane" aria-label="Yearly P&L heatmap">
      <header>
        <h2>Yearly P&L heatmap</h2>
        <span className="muted small">
          {title} per day, {period}
        </span>
      </header>
      <YearHeatmap {...heatmap} />
    </section>
  );
}
