import { useMemo } from 'react';
import { accountsShareDays } from '../../shared/edge/accountsShareDays';
import type { StoredTrade } from '../../shared/trades/trade';
import { classNames } from '../kit/styles/classNames';
import styles from './SharedDaysNote.module.css';

/** What goes by days takes copies of a trade for several trades; accounts used one after the other do no harm. */
export function SharedDaysNote({ trades }: { trades: readonly StoredTrade[] }) {
  const isShown = useMemo(() => accountsShareDays(trades), [trades]);
  return (
    isShown && (
      <p className={classNames('small warning', styles.note)}>
        Several accounts traded on the same days, and their trades count together: choose one account in the filter.
      </p>
    )
  );
}
