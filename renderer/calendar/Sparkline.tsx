/*
 * Draws running totals as an SVG line that starts from 0, with a level line at 0 and a class
 * chosen by the last value.
 */
import { classNames } from '../kit/styles/classNames';
import styles from './MonthStats.module.css';

const HEIGHT = 36;
const EDGE = 2;

/** A running result from 0 on, as a plain line in the height that is left. */
export function Sparkline({ values }: { values: readonly number[] }) {
  // The added 0 keeps the level line inside the drawn range, even if all values are gains.
  const points = [0, ...values];
  const low = Math.min(...points);
  // A flat run would give a span of 0 and a division by zero, so it counts as 1.
  const span = Math.max(...points) - low || 1;
  // SVG counts y downwards, so the lowest value lands at 34 and the highest at 2. For 50 and -50,
  // zero lands at 34 - 32 * 50 / 100 = 18.
  const y = (value: number) => HEIGHT - EDGE - ((HEIGHT - 2 * EDGE) * (value - low)) / span;
  const path = points.map((value, place) => `${(100 * place) / values.length} ${y(value)}`).join('L');
  const isWon = (values.at(-1) ?? 0) >= 0;
  return (
    <svg
      viewBox={`0 0 100 ${HEIGHT}`}
      preserveAspectRatio="none"
      className={classNames(styles.curve, isWon ? 'gain' : 'fall')}
      aria-hidden
    >
      <line x1="0" x2="100" y1={y(0)} y2={y(0)} />
      <path d={`M${path}`} />
    </svg>
  );
}
