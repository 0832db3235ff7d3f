/*
 * Draws the band of headline figures, with a last cell that sums up the rules report. The figures
 * are formatted in the unit of the nearest context, so the caller has to provide the one they were
 * worked out in. The plan is separate from them, so the band can be drawn before anything is known
 * of a plan.
 */
import { formatNumber, formatPercent, formatRatio, plural } from '../../shared/values/format';
import { pnlClass } from '../journal/pnlClass';
import { useResultUnit } from '../journal/resultUnit';
import { GUIDE_NAME } from '../kit/scrollGuide/guideMarks';
import type { Overall } from './model/edgeGroups';
import type { Insights } from './model/workOutInsights';

type PlanState = Pick<Insights, 'shown' | 'isHeldBack' | 'isRiskHigh'>;

type KeyFiguresProps = {
  figures: Overall;
  /** Null while nothing is known of it. */
  plan: PlanState | null;
};

export function KeyFigures({ figures: { overall, coverage, leftOut }, plan }: KeyFiguresProps) {
  const { basis, format } = useResultUnit();
  // A missing win rate or profit factor shows as a dash, while a missing expectancy is formatted
  // as zero.
  const { tradingDays, netPnl, expectancy, winRate, winners, losers, profitFactor } = overall;
  return (
    <dl className="card band" {...{ [GUIDE_NAME]: 'Key figures' }}>
      <div>
        <dt>Trades</dt>
        <dd>{formatNumber(overall.trades)}</dd>
        <dd>
          {plural(tradingDays, 'trading day')}
          {coverage && ` · ${coverage}`}
        </dd>
      </div>
      <div>
        <dt>{basis}</dt>
        <dd className={pnlClass(netPnl)}>{format(netPnl)}</dd>
        <dd>{format(expectancy ?? 0)} a trade</dd>
        {leftOut && <dd>{leftOut}</dd>}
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
      <div>
        <dt>Rules report</dt>
        <dd>{plan ? planText(plan) : <span className="none">—</span>}</dd>
        <dd>net, max drawdown, net ÷ drawdown</dd>
      </div>
    </dl>
  );
}

/**
 * The order decides: a picked plan wins over the other states, and being held back wins over the
 * advice on risk. With no plan picked and isHeldBack false, hasLost alone is enough for "Keep risk
 * small".
 */
function planText({ shown: { picked, hasLost }, isHeldBack, isRiskHigh }: PlanState): string {
  if (picked) return `Better on ${picked.gains.count} of 3`;
  if (isHeldBack) return 'Change your groups';
  return hasLost || isRiskHigh ? 'Keep risk small' : 'Trade as you are';
}
