import styles from './ChartFitHint.module.css';

/** Stands beside a chart that moves and zooms in its page, and shows while the pointer rests over their holder. */
export function ChartFitHint() {
  return (
    <span aria-hidden className={styles.hint}>
      Right-click to fit
    </span>
  );
}
