/*
 * Shows the length and total of a streak as a button that opens its trades.
 */
import { tradeCount } from '../../../shared/values/format';
import { dashKey } from '../../journal/dashKey';
import { classNames } from '../../kit/styles/classNames';
import { OpenFigure } from './OpenFigure';

type StreakCellProps = {
  label: string;
  hint: string;
  count: number;
  /**
   * Comes already formatted, so the caller decides the unit. It is not drawn when the count is 0.
   */
  total: string;
  tone: 'gain' | 'fall';
  onOpen: () => void;
};

/** The longest run of its kind, which opens its trades. */
export function StreakCell({ label, hint, count, total, tone, onOpen }: StreakCellProps) {
  // A count of 0 disables the button, shows a dash and drops the tone, so an absent streak does
  // not look like a gain or a loss.
  return (
    <OpenFigure
      title={`${hint} Click to open its trades.`}
      data-find={dashKey(label)}
      disabled={count === 0}
      onClick={onOpen}
    >
      <span className="muted">{label}</span>
      <b className={classNames('figure', count > 0 && tone)}>{count === 0 ? '—' : tradeCount(count)}</b>
      {count > 0 && <span className={classNames('number small', tone)}>{total}</span>}
    </OpenFigure>
  );
}
