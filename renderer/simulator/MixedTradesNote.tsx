import { useMemo } from 'react';
import { accountsShareDays } from '../../shared/edge/accountsShareDays';
import type { StoredTrade } from '../../shared/trades/trade';
import { formatNumber } from '../../shared/values/format';
import { classNames } from '../kit/styles/classNames';
import styles from './MixedTradesNote.module.css';

/** Says which trades count together although they hardly belong together, and how to part them. */
export function MixedTradesNote({ trades }: { trades: readonly StoredTrade[] }) {
  const note = useMemo(() => noteOn(trades), [trades]);
  return note && <p className={classNames('small warning', styles.note)}>{note}</p>;
}

function noteOn(trades: readonly StoredTrade[]): string | null {
  const simulated = trades.filter(({ isSim }) => isSim).length;
  if (simulated > 0 && simulated < trades.length) {
    const share = `${formatNumber(simulated)} of ${formatNumber(trades.length)}`;
    return `Simulated trades count, too (${share}): choose Real only to leave them out.`;
  }
  // What goes by days takes copies of a trade for several trades; accounts used one after the other do no harm.
  if (!accountsShareDays(trades)) return null;
  return 'Several accounts traded on the same days, and their trades count together: choose one account in the filter.';
}
