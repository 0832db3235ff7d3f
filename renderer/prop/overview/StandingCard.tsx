/*
 * Shows how many accounts there are, with a bar and a legend that divide them by outcome. The
 * heading and the number are both buttons that call the same jump handler. Both the bar and the
 * legend are drawn from one filtered list, so they agree in order, color and count.
 */
import { ArrowDown } from 'lucide-react';
import type { PropOverview } from '../../../shared/prop/propOverview';
import { formatNumber } from '../../../shared/values/format';
import { classNames } from '../../kit/styles/classNames';
import styles from './StandingCard.module.css';

type StandingCardProps = { overview: PropOverview; onJump: () => void };

/** How many accounts there are, and what has become of them. */
export function StandingCard({ overview, onJump }: StandingCardProps) {
  // Shared by both buttons; `as const` keeps the type `'button'` a literal, which the button's
  // props require.
  const jump = { type: 'button', title: 'Jump to the accounts', onClick: onJump } as const;
  return (
    <section aria-label="Accounts" className={classNames('card pane', styles.standing)}>
      <header>
        <h2>
          <button {...jump} className={styles.title}>
            Accounts
            <ArrowDown size={13} aria-hidden />
          </button>
        </h2>
      </header>
      <button {...jump} className={classNames('headline', styles.count)}>
        {formatNumber(overview.accounts)}
      </button>
      <StatusBar overview={overview} />
    </section>
  );
}

/** The accounts by what they have come to; nothing without accounts. */
function StatusBar({ overview: { evaluations, funded } }: { overview: PropOverview }) {
  // Blown evaluations and blown funded accounts are added together. The count also serves as the
  // flex weight: 3 evaluating and 1 blown share the bar 3 to 1. A zero count is dropped, so it
  // leaves neither an empty segment nor a legend entry.
  const parts = [
    { label: 'Evaluating', count: evaluations.active, tone: styles.evaluating },
    { label: 'Passed', count: evaluations.passed, tone: styles.passed },
    { label: 'Funded', count: funded.active, tone: styles.funded },
    { label: 'Blown', count: evaluations.blown + funded.blown, tone: styles.blown },
  ].filter(({ count }) => count > 0);
  if (parts.length === 0) return null;
  return (
    <>
      <div
        role="img"
        aria-label={parts.map(({ label, count }) => `${count} ${label.toLowerCase()}`).join(', ')}
        className={styles.bar}
      >
        {parts.map(({ label, count, tone }) => (
          <i key={label} className={tone} style={{ flex: count }} />
        ))}
      </div>
      <dl>
        {parts.map(({ label, count, tone }) => (
          <div key={label}>
            <dt className={tone}>{label}</dt>
            <dd>{count}</dd>
          </div>
        ))}
      </dl>
    </>
  );
}
