import { formatRatio } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { Hint } from '../../journal/figures/Hint';
import { classNames } from '../../kit/styles/classNames';
import { RATINGS, type Rating } from './ratings';

type RatioCellProps = { label: string; value: number | null; rating: Rating | null; hint: string };

const TONES: Readonly<Record<Rating, string | false>> = { good: 'gain', fair: false, poor: 'fall' };

export function RatioCell({ label, value, rating, hint }: RatioCellProps) {
  return (
    <div title={hint} data-find={dashKey(label)}>
      <span className="muted small">{label}</span>
      <br />
      <b className={classNames('number', rating && TONES[rating])}>{value === null ? '—' : formatRatio(value)}</b>
      <Hint text={rating ? `${RATINGS[rating]}. ${hint}` : hint} />
    </div>
  );
}
