/*
 * Shows one ratio with a tone for its rating, and explains its meaning and scale in a hint.
 */
import { formatRatio } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { Hint } from '../../journal/figures/Hint';
import { classNames } from '../../kit/styles/classNames';
import { RATINGS, type RatedRatio, type Rating } from './ratings';

type RatioCellProps = { label: string; value: number | null; rated: RatedRatio; meaning: string };

/**
 * A fair rating maps to false, which adds no class, so the number keeps its normal colour.
 */
const TONES: Readonly<Record<Rating, string | false>> = { good: 'gain', fair: false, poor: 'fall' };

export function RatioCell({ label, value, rated: { rating, scale }, meaning }: RatioCellProps) {
  // The hint mark puts the rating's name in front of this when there is a rating; the tooltip
  // never has it.
  const hint = `${meaning} ${scale}`;
  return (
    <div title={hint} data-find={dashKey(label)}>
      <span className="muted small">{label}</span>
      <br />
      <b className={classNames('number', rating && TONES[rating])}>{value === null ? '—' : formatRatio(value)}</b>
      <Hint text={rating ? `${RATINGS[rating]}. ${hint}` : hint} />
    </div>
  );
}
