/*
 * Prints a titled block of figures whose values arrive as finished text; toneClass turns an item's
 * number into the class that colours it.
 */
import { toneClass } from './toneClass';

export type StatItem = {
  label: string;
  value: string;
  /** Its sign colours the value. */
  tone?: number | null;
  /**
   * Null, undefined and an empty string all leave the line out.
   */
  detail?: string | null;
};

/**
 * Labels serve as keys, so they must be unique within a section.
 */
type StatSectionProps = { title: string; items: readonly StatItem[] };

export function StatSection({ title, items }: StatSectionProps) {
  return (
    <section>
      <h2>{title}</h2>
      <dl className="stats">
        {items.map(({ label, value, tone, detail }) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd className={toneClass(tone)}>{value}</dd>
            {detail && <dd className="detail">{detail}</dd>}
          </div>
        ))}
      </dl>
    </section>
  );
}
