/*
 * Sets out a journey's money and time in rows, from the fees to the net profit and from the
 * evaluation to the first payout. The sums arrive worked out in PropJourney, and are just
 * formatted here.
 */
import type { PropJourney } from '../../../shared/prop/propJourney';
import { formatCurrency } from '../../../shared/values/format';
import { daysText } from '../accountTexts';
import { Fact } from './Fact';

export function JourneyTable({ journey }: { journey: PropJourney }) {
  // One payouts figure fills two rows, first with its count and then as the gross profit that the
  // cost is taken from. The trading result is a row apart and no part of that sum.
  const { payouts, payoutCount } = journey;
  return (
    <section>
      <h3>Evaluation → funded</h3>
      <dl className="facts">
        <Fact label="Evaluation fee" value={formatCurrency(journey.evaluationFee)} />
        <Fact label="Activation fee" value={formatCurrency(journey.activationFee)} />
        <Fact strong label="Total cost" value={formatCurrency(journey.cost)} />
        <Fact label={`Payouts (${payoutCount})`} value={formatCurrency(payouts)} />
        <Fact label="Gross profit (payouts)" value={formatCurrency(payouts)} />
        <Fact strong label="Net profit (payouts − cost)" value={formatCurrency(journey.netProfit)} />
        <Fact label="Trading P&L, both accounts" value={formatCurrency(journey.tradingPnl)} />
        <Fact label="Days to pass" value={daysText(journey.daysToPass)} />
        <Fact label="Days from funded to first payout" value={daysText(journey.daysToFirstPayout)} />
        <Fact strong label="Days from evaluation to first payout" value={daysText(journey.totalDays)} />
      </dl>
    </section>
  );
}
