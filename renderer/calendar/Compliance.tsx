/*
 * Puts the month's counts of breaches into a badge and up to two sentences, one for each kind of
 * limit that the accounts have. The counts arrive ready made; only the days and trades within the
 * limits are worked out here, by subtraction.
 */
import type { MonthCompliance } from '../../shared/prop/monthCompliance';
import { formatNumber, plural, tradeCount } from '../../shared/values/format';
import { classNames } from '../kit/styles/classNames';
import styles from './MonthStats.module.css';

/** Whether the month's prop accounts kept their limits. */
export function Compliance({ month }: { month: MonthCompliance }) {
  const { accounts, days, limitDays, hasDailyLimit, trades, contractBreaches, hasContractLimit } = month;
  // One breach of either kind is enough for Broken. With 20 days, 2 of them limit days, the text
  // says 18 of 20 and the badge says Broken. Where there is no limit and both counts are 0, it
  // says Kept above the sentence that there is nothing to check.
  const isKept = limitDays === 0 && contractBreaches === 0;
  const where = `in ${plural(accounts, 'prop account')}`;
  return (
    <section className={styles.compliance} aria-label="Risk compliance">
      <h3>
        Risk compliance
        <span className={classNames('badge', isKept ? 'gain' : 'fall')}>{isKept ? 'Kept' : 'Broken'}</span>
      </h3>
      {hasDailyLimit && (
        <p className="muted small">
          Daily loss limit kept on {formatNumber(days - limitDays)} of {plural(days, 'trading day')} {where}.
        </p>
      )}
      {hasContractLimit && (
        <p className="muted small">
          Contracts within the limit on {formatNumber(trades - contractBreaches)} of {tradeCount(trades)} {where}.
        </p>
      )}
      {!hasDailyLimit && !hasContractLimit && (
        <p className="muted small">Your prop accounts have no daily loss or contract limit to check.</p>
      )}
    </section>
  );
}
