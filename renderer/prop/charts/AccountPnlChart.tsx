/*
 * Ranks the accounts by net trading result and gives each a bar that grows left or right from the
 * middle. The largest absolute result sets the scale for all bars, so their lengths can be
 * compared. AccountBars lays them out and opens an account on a click.
 */
import type { CSSProperties } from 'react';
import { formatCurrency, formatCurrencyWhole, tradeCount } from '../../../shared/values/format';
import { ChartBox } from '../../kit/charts/ChartBox';
import { AccountBars } from './AccountBars';
import styles from './AccountPnlChart.module.css';
import { Corner } from './Corner';
import type { PropChartProps } from './propChart';

export function AccountPnlChart({ title, reports, onOpenAccount }: PropChartProps) {
  // Best first; toSorted returns a new array, so the reports from the props keep their order.
  const ranked = reports.toSorted((a, b) => b.status.trading.netPnl - a.status.trading.netPnl);
  const most = ranked.reduce((so, { status }) => Math.max(so, Math.abs(status.trading.netPnl)), 0);
  const winning = reports.filter(({ status }) => status.trading.netPnl > 0).length;
  const bars = ranked.map((report) => {
    const { netPnl, trades } = report.status.trading;
    return {
      report,
      text: `Net ${formatCurrency(netPnl)} · ${tradeCount(trades)}`,
      bar: <SignedBar value={netPnl} most={most} />,
    };
  });
  return (
    <ChartBox
      title={title}
      hint="Each prop account's trading result, after commissions. Click an account to open it."
      corner={<Corner label="In profit" value={`${winning} of ${reports.length}`} />}
    >
      <AccountBars
        label="Net P&L by prop account"
        bars={bars}
        scale={most > 0 ? [formatCurrencyWhole(-most), '$0', formatCurrencyWhole(most)] : undefined}
        onOpen={onOpenAccount}
      />
    </ChartBox>
  );
}

/** Grows from the middle: to the right for a gain, to the left for a loss. */
function SignedBar({ value, most }: { value: number; most: number }) {
  // For -250 with a largest result of 1000 the share is 0.25, a 25% bar on the loss side. The
  // guard avoids 0 / 0, which would put NaN into the style.
  const share = most > 0 ? Math.abs(value) / most : 0;
  const style: CSSProperties & { '--share': string } = { '--share': `${share * 100}%` };
  return (
    <span className={styles.track} style={style}>
      <i className={value < 0 ? styles.loss : styles.gain} />
    </span>
  );
}
