/*
 * Lists each market with its total, a meter for the size of that total, its number of trades and
 * its average. The rows come from symbolTotals; the trades behind them are gathered only when a
 * row is clicked, and the row's place then picks the group to open.
 */
import { memo, useMemo } from 'react';
import { symbolTotals } from '../../../shared/stats/symbolTotals';
import { marketOf } from '../../../shared/trades/symbolGrouping';
import { group } from '../../../shared/trades/tradeGroup';
import { tradeCount } from '../../../shared/values/format';
import { groupBy } from '../../../shared/values/groupBy';
import { NO_RISK } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { ChartBox } from '../../kit/charts/ChartBox';
import { CLICK_HINT } from '../../kit/charts/chartHints';
import { classNames } from '../../kit/styles/classNames';
import type { ChartPaneProps } from './chartPanes';
import styles from './InstrumentList.module.css';

/** Each market's result, best first. */
export const InstrumentList = memo(function InstrumentList({ title, counted, show }: ChartPaneProps) {
  const { value, format } = useResultUnit();
  const rows = useMemo(() => symbolTotals(counted, value), [counted, value]);
  // The largest total, by size, fills the meter: beside 500, a total of -250 fills half. Starting
  // from 1 avoids a division by zero when all totals are 0, and leaves totals below 1 short of
  // full width, so 0.4 fills 40%.
  const widest = rows.reduce((most, { total }) => Math.max(most, Math.abs(total)), 1);

  const open = (place: number) => {
    // The markets are keyed by marketOf, so the rows' symbols must be the same names; a row whose
    // name is not found would open an empty group.
    const markets = groupBy(counted, ({ symbol }) => marketOf(symbol));
    const groups = rows.map(({ symbol }) => group(symbol, markets.get(symbol) ?? []));
    show(title, 'symbol', groups, place);
  };

  // Without rows the note takes the place of the list. A total of 0 is styled as a gain but gets
  // no plus sign.
  return (
    <ChartBox title={title} hint={`Each symbol's total, its number of trades and its average a trade.${CLICK_HINT}`}>
      {rows.length === 0 && <p className="muted">{NO_RISK}</p>}
      <ul className={styles.list}>
        {rows.map(({ symbol, total, average, trades }, place) => (
          <li key={symbol}>
            <button type="button" onClick={() => open(place)}>
              <b>{symbol}</b>
              <span className={classNames('number', total < 0 ? 'pnl-negative' : 'pnl-positive')}>
                {total > 0 && '+'}
                {format(total)}
              </span>
              <i
                className={classNames('meter', total < 0 ? 'fall' : 'gain')}
                style={{ '--share': `${(100 * Math.abs(total)) / widest}%` }}
              />
              <span className="muted small">{tradeCount(trades)}</span>
              <span className="muted small">Avg {format(average)}</span>
            </button>
          </li>
        ))}
      </ul>
    </ChartBox>
  );
});
