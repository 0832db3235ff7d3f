/*
 * Charts the running balance or result, with its latest value as the headline above. Counted
 * trades become points by the chosen kind, and these are then cut to the chosen range; chart,
 * headline and click handler read that same cut list, so an index picked in the chart fits it.
 * Both choices are kept as persistent preferences. The unit decides the starting value, and with
 * it the title and which of the side texts appear.
 */
import { memo, useCallback, useMemo } from 'react';
import { single } from '../../../shared/trades/tradeGroup';
import { formatCurrency, plural } from '../../../shared/values/format';
import { BALANCE_BY, type BalanceBy, isBalanceBy } from '../../journal/balanceBy';
import { dashKey } from '../../journal/dashKey';
import { NO_RISK } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { LinkButton } from '../../kit/buttons/LinkButton';
import { ChartFitHint } from '../../kit/charts/ChartFitHint';
import type { ChartColors } from '../../kit/charts/chartColors';
import { type ChartPick, EChart } from '../../kit/charts/EChart';
import { fullView, type PanZoomData } from '../../kit/charts/panZoomView';
import { Segmented } from '../../kit/choices/Segmented';
import { usePersistentState } from '../../kit/preferences/preferences';
import { classNames } from '../../kit/styles/classNames';
import styles from './BalanceCard.module.css';
import { balanceOption } from './balanceOption';
import { balancePoints, latestPoints, pointAt } from './balancePoints';
import { BALANCE_RANGES, type BalanceRange, isBalanceRange, RANGE_MONTHS } from './balanceRanges';
import { OverviewCard } from './OverviewCard';
import type { OverviewProps } from './overviewProps';
import { ReturnBadge } from './ReturnBadge';

export const BalanceCard = memo(function BalanceCard(props: OverviewProps) {
  const { trades, counted, writeTotal, balance, show, openDay, openAccounts } = props;
  const resultUnit = useResultUnit();
  const { unit, value, coverage } = resultUnit;
  const [by, setBy] = usePersistentState<BalanceBy>('ui.dashboardBalanceBy', 'trade', isBalanceBy);
  const [range, setRange] = usePersistentState<BalanceRange>('ui.dashboardBalanceRange', 'all', isBalanceRange);
  // R has no starting balance, so the line begins at 0 there. The return badge divides by this
  // value and is therefore drawn only while it is above 0: a change of 500 on a start of 10,000
  // gives a share of 0.05. The badge also needs the range 'all', because balance.change does not
  // follow the range.
  const start = unit === 'r' ? 0 : balance.start;

  const all = useMemo(() => balancePoints(counted, by, start, value), [counted, by, start, value]);
  // A step of its own, so that another range cuts the points again without working them out from
  // the trades again.
  const points = useMemo(() => latestPoints(all, RANGE_MONTHS[range]), [all, range]);
  // Memoized because build depends on this object: a new one on each render would give the chart a
  // new build function each time. The key joins the choices behind the view, as in
  // 'trade:all:0:r'; a change in the trades alone leaves it as it was.
  const panZoomData = useMemo<PanZoomData>(
    () => ({
      values: points.map((point) => point.value),
      xs: points.map((point) => point.number),
      key: [by, range, start, unit].join(':'),
      ownView: true,
      dragToUnlock: true,
    }),
    [points, by, range, start, unit],
  );
  const build = useCallback(
    (colors: ChartColors) => balanceOption(colors, points, fullView(panZoomData), resultUnit),
    [points, panZoomData, resultUnit],
  );
  // A point that carries a trade opens it among all counted trades, not just those in range. The
  // place is found by identity, so the point has to hold the very object that is in `counted`. A
  // point without a trade opens its day, along with the days of the points shown.
  function open({ dataIndex }: ChartPick): void {
    const point = pointAt(points, dataIndex);
    if (point?.trade) show('Trade', 'trade', counted.map(single), counted.indexOf(point.trade));
    else if (point)
      openDay(
        point.day,
        points.map(({ day }) => day),
      );
  }

  // In dollars the line is called a balance only when there is a start to add the results to; with
  // a start of 0 it is a plain running sum.
  const title = unit === 'r' ? 'Cumulative R' : start > 0 ? 'Balance' : 'Cumulative P&L';
  const covered = coverage(trades);
  return (
    <OverviewCard
      label={title}
      title={title}
      find="Balance"
      end={
        <div className={styles.head}>
          {range === 'all' && start > 0 && <ReturnBadge share={balance.change / start} />}
          {covered && (
            <span className={classNames('muted small', styles.covered)} title={covered}>
              {covered}
            </span>
          )}
          <Segmented tight label="Points" options={BALANCE_BY} value={by} onChange={setBy} className={styles.first} />
          <Segmented tight label="Range" options={BALANCE_RANGES} value={range} onChange={setRange} />
        </div>
      }
    >
      <p className={styles.result}>
        <b className="headline">{writeTotal(points.at(-1)?.value ?? start)}</b>
        {unit === 'dollars' && start > 0 && (
          <span className="muted" data-find={dashKey('Starting balance')}>
            {baseText(balance)}
          </span>
        )}
        {unit === 'dollars' && start === 0 && <LinkButton onClick={openAccounts}>Set starting balance</LinkButton>}
      </p>
      <div className={styles.chart}>
        <ChartFitHint />
        {points.length > 0 ? (
          <EChart byColumn label={`${title} chart`} build={build} panZoomData={panZoomData} onPick={open} />
        ) : (
          <p className="muted">{NO_RISK}</p>
        )}
      </div>
    </OverviewCard>
  );
});

/** What the balance begins with, and what sets it apart from that of the accounts: trades of others, and payouts. */
function baseText({ start, missing, paidOut }: OverviewProps['balance']): string {
  // False when no account is missing, and the filter below then drops it together with a falsy
  // paidOut. With two accounts missing and payouts made, three parts are joined by dots; with
  // neither, just the base is left.
  const others = missing > 0 && `${plural(missing, 'account')} without one`;
  return [`Base ${formatCurrency(start)}`, others, paidOut && 'before payouts'].filter(Boolean).join(' · ');
}
