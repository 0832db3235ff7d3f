/*
 * Sums a list of trades twice, by their results as traded and by their simulated ones, and shows
 * both sums beside how many of them the simulated run took. The ticked rows are the list as soon
 * as there are some, else the whole group, so the counts and both sums speak of the same trades.
 */
import { formatCurrency, formatNumber } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import styles from '../../trades/sums/WindowTotals.module.css';
import type { SimTradeRow } from './simTradeRows';

type SimTotalsProps = { rows: readonly SimTradeRow[]; ticked: readonly SimTradeRow[]; simulatedName: string };

/** What the ticked trades come to in both runs, or all of them while none is ticked. */
export function SimTotals({ rows, ticked, simulatedName }: SimTotalsProps) {
  const counted = ticked.length > 0 ? ticked : rows;
  const taken = counted.filter(({ sim }) => sim).length;
  const asTraded = roundCents(counted.reduce((sum, { point }) => sum + point.result, 0));
  // A trade that the run left out adds 0 here but its full result above: 100 and -50, with the
  // second left out, come to 50 as traded and 100 simulated.
  const simulated = roundCents(counted.reduce((sum, { sim }) => sum + (sim?.result ?? 0), 0));
  return (
    <p className={styles.totals}>
      <span>
        <b>{formatNumber(counted.length)}</b>
        {ticked.length > 0 ? ` of ${formatNumber(rows.length)} selected` : ` ${rows.length === 1 ? 'trade' : 'trades'}`}{' '}
        <span className="muted">
          ({formatNumber(taken)} taken · {formatNumber(counted.length - taken)} left out)
        </span>
      </span>
      <Total name="As traded" sum={asTraded} />
      <Total name={simulatedName} sum={simulated} />
    </p>
  );
}

function Total({ name, sum }: { name: string; sum: number }) {
  return (
    <span>
      {name} <b className={classNames('number', pnlClass(sum))}>{formatCurrency(sum)}</b>
    </span>
  );
}
