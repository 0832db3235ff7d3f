/*
 * Writes one sentence on the next payout: the amount, its cap, the trader's share and the room
 * left afterwards. Parts that do not apply are left out, and without status.nextPayout nothing is
 * shown.
 */
import { paysOnlyNewProfit } from '../../../shared/prop/payouts';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';

/** What a funded account could pay out now. */
export function NextPayout({ report: { rules, status } }: { report: PropAccountReport }) {
  if (!status.nextPayout) return null;
  const { number, amount, cap, available, received } = status.nextPayout;
  const { profitSplitPct, drawdown } = rules;
  // Told only when it falls below the full drawdown: with 2500 of room and a drawdown of 2000, a
  // payout of 1000 leaves 1500 and is mentioned.
  const roomAfter = roundCents(status.room - amount);
  return (
    <p>
      <span className="muted">Payout {number} </span>
      {amount > 0 ? (
        <>
          up to <b>{formatCurrency(amount)}</b>
          {cap !== null && ` (${available > cap ? 'capped at' : 'cap'} ${formatCurrency(cap)})`}
          {profitSplitPct !== null && ` · you receive ${formatCurrency(received)} at ${profitSplitPct}%`}
          {roomAfter < drawdown && ` · leaves ${formatCurrency(roomAfter)} of room`}
        </>
      ) : (
        `nothing to withdraw ${paysOnlyNewProfit(rules) ? 'since the last payout' : 'yet'}`
      )}
    </p>
  );
}
