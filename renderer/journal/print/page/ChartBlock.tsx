/*
 * Sets a chart that is already drawn under a heading with an optional note, and words that note
 * for running results.
 */
import type { ResultUnit } from '../../../../shared/trades/resultUnit';
import { Markup } from './Markup';

/**
 * The svg goes in unescaped, so it must be finished markup; title and note are escaped as text.
 */
type ChartBlockProps = { title: string; note?: string; svg: string };

export function ChartBlock({ title, note, svg }: ChartBlockProps) {
  return (
    <section>
      <h2>
        {title}
        {note && <span className="note"> · {note}</span>}
      </h2>
      <Markup className="chart">{svg}</Markup>
    </section>
  );
}

/** The note of a running result. */
export function afterEachTrade(unit: ResultUnit): string {
  return `${unit === 'r' ? 'R' : 'net'}, after each trade`;
}
