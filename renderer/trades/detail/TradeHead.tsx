/*
 * Draws a trade's header row: symbol, badges and result at the left, then whatever the caller
 * passes as place and children. The badges depend on fields of the trade alone. The result goes
 * through the journal's unit setting instead, so the same trade may show as dollars or as R.
 */
import type { ReactNode } from 'react';
import { microOf } from '../../../shared/trades/contracts';
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatR } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { classNames } from '../../kit/styles/classNames';
import { SideBadge } from '../table/tradeCells';
import { NO_RISK_HINT } from './riskTexts';
import styles from './TradeHead.module.css';

type TradeHeadProps = {
  trade: StoredTrade;
  /** Stands in the middle. */
  place?: ReactNode;
  /** The actions at the right end. */
  children: ReactNode;
};

/** Which trade it is, what it made, and what can be done with it. */
export function TradeHead({ trade, place, children }: TradeHeadProps) {
  const { symbol, reportedSymbol } = trade;
  // True only where the micro of the reported symbol is the symbol that the trade was saved under,
  // e.g. reported as ES and saved as MES. Any other difference between the two gets no badge, and
  // without a reported symbol nothing is looked up.
  const isMicro = reportedSymbol !== undefined && microOf(reportedSymbol)?.root === symbol;
  return (
    <header className={classNames(styles.head, place !== undefined && styles.withPlace)}>
      <div className={styles.name}>
        <h2>{symbol}</h2>
        <SideBadge direction={trade.direction} />
        {trade.edited && (
          <span className="badge" title="You changed this imported trade; Edit trade → Reset to imported undoes it">
            Edited
          </span>
        )}
        {isMicro && (
          <span
            className="badge"
            title={`Sierra Chart listed this trade as ${reportedSymbol}, but its P&L matches ${symbol}, so it was saved as ${symbol} (e.g. traded from an ${reportedSymbol} chart)`}
          >
            Listed as {reportedSymbol}
          </span>
        )}
        {trade.platform === 'manual' && (
          <span className="badge" title="Added by hand">
            Manual
          </span>
        )}
        <Result trade={trade} />
      </div>
      {place}
      <div className={styles.tools}>{children}</div>
    </header>
  );
}

function Result({ trade }: { trade: StoredTrade }) {
  const { unit, of } = useResultUnit();
  const result = of(trade);
  // Only null gets the dash and its hint about risk; a result of 0 is a real one and is formatted
  // below.
  if (result === null) {
    return (
      <b className="number flat" title={NO_RISK_HINT}>
        —
      </b>
    );
  }
  return (
    <b className={classNames('number', pnlClass(result))}>{unit === 'r' ? formatR(result) : formatCurrency(result)}</b>
  );
}
