/*
 * Shows net P&L, contract, account and the result in R. Both figures come in already worked out
 * and are only formatted and coloured here. The money is net whatever the mode, whereas the label
 * of the R figure follows `rMode`.
 */
import type { StoredTrade } from '../../../shared/trades/trade';
import { formatCurrency, formatR } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { useResultUnit } from '../../journal/resultUnit';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import styles from './ResultLine.module.css';
import { NO_RISK_HINT } from './riskTexts';

/**
 * `r` has to be worked out with the same `rMode` that is read below, since the label comes from
 * the mode and not from the number. Null shows a dash, with a hint in place of the usual title.
 */
type ResultLineProps = { trade: StoredTrade; net: number; r: number | null };

/** What the trade made, in money and in R, and where. */
export function ResultLine({ trade, net, r }: ResultLineProps) {
  const { rMode } = useResultUnit();
  return (
    <section className={styles.line}>
      <div>
        <span className="muted">Net P&L</span>
        <b className={classNames('headline', pnlClass(net))}>{formatCurrency(net)}</b>
      </div>
      <dl>
        <dt>Contract</dt>
        <dd>{trade.contract}</dd>
        <dt>Account</dt>
        <dd>
          <CutText>{trade.accountName || trade.account}</CutText>
          {trade.isSim && <span className="badge">Sim</span>}
        </dd>
      </dl>
      <div title={r === null ? NO_RISK_HINT : 'Result in multiples of initial risk'}>
        <span className="muted">{rMode === 'net' ? 'R (net)' : 'R (gross)'}</span>
        <b className={classNames('headline', r === null ? 'none' : pnlClass(r))}>{r === null ? '—' : formatR(r)}</b>
      </div>
    </section>
  );
}
