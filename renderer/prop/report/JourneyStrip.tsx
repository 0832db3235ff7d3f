/*
 * Shows an evaluation and the funded account that it leads to, with the cost, the payouts and what
 * remains. The names and figures arrive ready in the AccountJourney. The days stand in their own
 * markup because Figure formats its value as money. Without onChange there is no Change button.
 */
import { ArrowRight } from 'lucide-react';
import { pnlClass } from '../../journal/pnlClass';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { daysText } from '../accountTexts';
import styles from './JourneyStrip.module.css';
import type { AccountJourney } from './journeyOf';
import { Figure } from './KeyFigures';

type JourneyStripProps = {
  journey: AccountJourney;
  /** Chooses another funded account. */
  onChange?: () => void;
};

/** The two accounts of one way through a firm's programme, and what it cost and paid. */
export function JourneyStrip({ journey, onChange }: JourneyStripProps) {
  // totalDays is the span that JourneyTable labels as running from the evaluation to the first
  // payout, so it is longer than the time since funding alone.
  const { cost, payouts, netProfit, totalDays } = journey.figures;
  return (
    <section aria-label="From evaluation to funded" className={styles.strip}>
      <p>
        <span>
          <span className="muted">Evaluation</span> <b>{journey.evaluation}</b>
        </span>
        <ArrowRight aria-hidden />
        <span>
          <span className="muted">Funded</span> <b>{journey.funded}</b>
        </span>
        {onChange && <LinkButton onClick={onChange}>Change</LinkButton>}
      </p>
      <dl className="tiles">
        <Figure label="Cost" value={cost} />
        <Figure label="Payouts" value={payouts} />
        <Figure label="Net profit" value={netProfit} tone={pnlClass(netProfit)} />
        <div>
          <dt>To first payout</dt>
          <dd>{daysText(totalDays)}</dd>
        </div>
      </dl>
    </section>
  );
}
