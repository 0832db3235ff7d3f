/*
 * Shows stop, target, initial risk and planned R, with badges and hints on where the figures came
 * from. The trade's own stop goes before the estimate, and a null passed to `Metric` shows as a
 * dash.
 */
import { type FoundRisk, plannedR } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatR } from '../../../shared/values/format';
import { Metric } from './Metric';
import { RISK_BADGES, riskHint, stopHint, stopSource, targetSource } from './riskTexts';
import { TradeRows } from './TradeRows';

type RiskRowsProps = {
  trade: StoredTrade;
  /**
   * Brings its source along for the badge; null is passed on as a missing figure.
   */
  risk: FoundRisk | null;
  /** The stop that the default risk implies, for a trade without one. */
  estimate: number | null;
  price: (value: number) => string;
};

export function RiskRows({ trade, risk, estimate, price }: RiskRowsProps) {
  // Only a missing stop gives way to the estimate; a stop of 0 would be kept.
  const stop = trade.stopPrice ?? estimate;
  const planned = plannedR(trade);
  // Looks at the estimate and not at the stop shown, so `estimate` must be null for a trade with
  // its own stop, or that stop would be marked as estimated.
  const isEstimated = estimate !== null;
  return (
    <TradeRows title="Risk">
      <Metric label="Stop" badge={isEstimated ? 'Estimated' : stopSource(trade)} hint={stopHint(trade, isEstimated)}>
        {stop === null ? null : price(stop)}
      </Metric>
      <Metric
        label="Target"
        badge={targetSource(trade)}
        hint={
          trade.targetPrice === null
            ? 'Add one with Edit trade'
            : 'Initial target; planned R is the profit at the target ÷ initial risk'
        }
      >
        {trade.targetPrice === null ? null : price(trade.targetPrice)}
      </Metric>
      <Metric label="Initial risk" badge={risk ? RISK_BADGES[risk.source] : undefined} hint={riskHint(risk)}>
        {risk && formatCurrency(risk.risk)}
      </Metric>
      <Metric label="Planned R" hint="The profit at the target ÷ initial risk">
        {planned === null ? null : formatR(planned)}
      </Metric>
    </TradeRows>
  );
}
