/*
 * Sums up the typed trade in one status line: quantity and prices, gross result, net result and
 * ticks. While `fields` is null, as `tradeEntry` leaves it when the draft has a problem, a hint
 * stands there instead. Net and ticks drop out separately when their value is missing.
 */
import { priceDecimals, ticksPerContract } from '../../../shared/trades/contracts';
import type { CoreFields } from '../../../shared/trades/draft';
import { netPnl } from '../../../shared/trades/risk';
import { formatCurrency, formatNumber, formatPrice } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import styles from './TradeFormDialog.module.css';

/**
 * A null or NaN commission drops only Net; 0 counts as a commission and keeps it.
 */
type TradeResultProps = { fields: CoreFields | null; commission: number | null };

/** What the trade in the form comes to, while it is typed. */
export function TradeResult({ fields, commission }: TradeResultProps) {
  if (!fields) {
    return (
      <p role="status" className={styles.result}>
        <span className="muted">The result shows here once the trade is filled in.</span>
      </p>
    );
  }
  const { symbol, quantity, entryPrice, exitPrice, grossPnl } = fields;
  // `map` given `formatPrice` itself would pass the index as its second argument: 0 decimals for
  // the entry, 1 for the exit.
  const [entry, exit] = [entryPrice, exitPrice].map((price) => formatPrice(price, priceDecimals(symbol)));
  const ticks = ticksPerContract(fields);
  return (
    <p role="status" className={styles.result}>
      <span className="number">
        {formatNumber(quantity)} @ {entry} → {exit}
      </span>
      <Money label="Gross" amount={grossPnl} />
      {commission !== null && Number.isFinite(commission) && (
        <Money label="Net" amount={netPnl({ grossPnl, commission })} />
      )}
      {ticks !== null && <span className="muted">{formatNumber(ticks)} ticks</span>}
    </p>
  );
}

function Money({ label, amount }: { label: string; amount: number }) {
  return (
    <span className="muted">
      {label} <span className={`number ${pnlClass(amount)}`}>{formatCurrency(amount)}</span>
    </span>
  );
}
