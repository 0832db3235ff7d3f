/*
 * Shows a trade's worst and best open result as two amounts above a bar, then the post-exit figure
 * and the choice of source. Amounts and bar take the same two figures from the trade, so they
 * can't disagree. The `risk` handed in serves only to restate money in R.
 */
import { toR } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatR } from '../../../shared/values/format';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { classNames } from '../../kit/styles/classNames';
import { ExcursionBar } from './ExcursionBar';
import { ExcursionChoice } from './ExcursionChoice';
import styles from './ExcursionRows.module.css';
import { PostExitMetric } from './PostExitMetric';
import { TradeRows } from './TradeRows';

type ExcursionRowsProps = {
  trade: StoredTrade;
  risk: number | null;
  price: (value: number) => string;
};

/** How the trade moved while it was open, and after. */
export function ExcursionRows({ trade, risk, price }: ExcursionRowsProps) {
  // The bar places the exit by gross P&L, so its exit figure can differ from the net result shown
  // elsewhere.
  const { maxOpenLoss, maxOpenProfit, grossPnl } = trade;
  // Goes by the source in use, so the badge is absent when imported figures count, even if price
  // data exists too.
  const isMeasured = trade.excursionSource === 'price';
  return (
    <TradeRows
      title="Excursion"
      stacked
      chart={
        <>
          <div className={styles.amounts}>
            <Amount
              label="MAE"
              hint="Maximum adverse excursion: the most the trade was down while open"
              className="fall"
              amount={maxOpenLoss}
              {...{ risk, isMeasured }}
            />
            <Amount
              label="MFE"
              hint="Maximum favorable excursion: the most the trade was up while open"
              className="gain"
              amount={maxOpenProfit}
              {...{ risk, isMeasured }}
            />
          </div>
          <ExcursionBar mae={maxOpenLoss} mfe={maxOpenProfit} result={grossPnl} />
        </>
      }
    >
      <PostExitMetric trade={trade} risk={risk} price={price} />
      <ExcursionChoice trade={trade} />
    </TradeRows>
  );
}

type AmountProps = {
  label: string;
  hint: string;
  className: string;
  amount: number;
  risk: number | null;
  isMeasured: boolean;
};

/**
 * The display setting chooses the figure: 'r' puts R in place of money, 'both' sets R small beside
 * the money, and anything else shows money alone.
 */
function Amount({ label, hint, className, amount, risk, isMeasured }: AmountProps) {
  const { excursion } = useDisplay();
  const r = toR(amount, risk);
  // Null when no R can be worked out; money is then shown even if the setting asks for R.
  const inR = r === null ? null : formatR(r);
  return (
    <div title={hint}>
      <span className={styles.label}>
        {label}
        {isMeasured && <span className="badge">Price data</span>}
      </span>
      <b className={classNames('figure', className)}>
        {excursion === 'r' && inR !== null ? inR : formatCurrency(amount)}
      </b>
      {excursion === 'both' && inR !== null && <span className="small muted number">{inR}</span>}
    </div>
  );
}
