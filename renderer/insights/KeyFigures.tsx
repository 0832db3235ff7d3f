import type { PerformanceStats } from '../../shared/stats/performanceStats';
import { formatNumber, formatPercent, formatRatio, plural } from '../../shared/values/format';
import { pnlClass } from '../journal/pnlClass';

type KeyFiguresProps = { overall: PerformanceStats; format: (result: number) => string };

export function KeyFigures({ overall, format }: KeyFiguresProps) {
  const { trades, tradingDays, netPnl, expectancy, winRate, winners, losers, profitFactor } = overall;
  return (
    <dl className="card band" data-guide="Key figures">
      <div>
        <dt>Trades</dt>
        <dd>{formatNumber(trades)}</dd>
        <dd>{plural(tradingDays, 'trading day')}</dd>
      </div>
      <div>
        <dt>Net</dt>
        <dd className={pnlClass(netPnl)}>{format(netPnl)}</dd>
        <dd>{format(expectancy ?? 0)} a trade</dd>
      </div>
      <div>
        <dt>Win rate</dt>
        <dd>{winRate === null ? '—' : formatPercent(winRate)}</dd>
        <dd>
          {formatNumber(winners)} won · {formatNumber(losers)} lost
        </dd>
      </div>
      <div>
        <dt>Profit factor</dt>
        <dd>{profitFactor === null ? '—' : formatRatio(profitFactor)}</dd>
        <dd>gross won ÷ gross lost</dd>
      </div>
    </dl>
  );
}
