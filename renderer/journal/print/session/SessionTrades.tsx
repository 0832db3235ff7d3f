/*
 * Draws the trade table of a session report, one row for each trade handed in. The list is sorted
 * here, so callers may pass it in any order, and the row component works out the figures of its
 * own trade. The result column follows the unit chosen for the page, while the R column is there
 * in either unit. Figures that can't be worked out show a dash and take no colour.
 */
import { priceDecimals } from '../../../../shared/trades/contracts';
import { byEntry } from '../../../../shared/trades/entryOrder';
import { durationSeconds, rValue } from '../../../../shared/trades/risk';
import type { StoredTrade } from '../../../../shared/trades/trade';
import {
  formatDayTime,
  formatDuration,
  formatNumber,
  formatPrice,
  formatR,
  formatTime,
} from '../../../../shared/values/format';
import { classNames } from '../../../kit/styles/classNames';
import type { PageResultUnit } from '../../resultUnit';
import { written } from '../page/reportText';
import { toneClass } from '../page/toneClass';

type SessionTradesProps = { day: string; trades: readonly StoredTrade[]; result: PageResultUnit };

/** A list that no longer fits well below the rest of the page may break over pages. */
const LONG_LIST = 15;

/** The day's trades as a table, in the order of their entries. */
export function SessionTrades({ day, trades, result }: SessionTradesProps) {
  // Fifteen trades are still kept together on one page; from the sixteenth on, the section may be
  // split. Sorting uses `toSorted`, which returns a new array and leaves the caller's read-only
  // list as it was.
  return (
    <section className={trades.length > LONG_LIST ? 'breaks' : undefined}>
      <h2>Trades</h2>
      <table>
        <thead>
          <tr>
            <th>Entry</th>
            <th>Symbol</th>
            <th>Side</th>
            <th className="number">Qty</th>
            <th className="number">Entry</th>
            <th className="number">Exit</th>
            <th className="number">Duration</th>
            <th className="number">Result</th>
            <th className="number">R</th>
          </tr>
        </thead>
        <tbody>
          {trades.toSorted(byEntry).map((trade) => (
            <SessionTrade key={trade.id} day={day} trade={trade} result={result} />
          ))}
        </tbody>
      </table>
    </section>
  );
}

type SessionTradeProps = { day: string; trade: StoredTrade; result: PageResultUnit };

function SessionTrade({ day, trade, result }: SessionTradeProps) {
  // May be null, for instance in R for a trade without a risk; `written` and `toneClass` both
  // accept that.
  const outcome = result.of(trade);
  // Entry and exit share the decimals of the symbol, so the two prices line up in form.
  const decimals = priceDecimals(trade.symbol);
  // Depends on the R mode alone and not on the page's unit, so a report in dollars shows it as
  // well.
  const r = rValue(trade, result.rMode);
  return (
    <tr>
      {/* A trading day may begin on the evening before. */}
      <td>{trade.entryTime.startsWith(day) ? formatTime(trade.entryTime) : formatDayTime(trade.entryTime)}</td>
      <td>
        {trade.symbol}
        {trade.isSim && <span className="muted"> Sim</span>}
      </td>
      <td>{trade.direction === 'long' ? 'Long' : 'Short'}</td>
      <td className="number">{formatNumber(trade.quantity)}</td>
      <td className="number">{formatPrice(trade.entryPrice, decimals)}</td>
      <td className="number">{formatPrice(trade.exitPrice, decimals)}</td>
      <td className="number">{formatDuration(durationSeconds(trade))}</td>
      <td className={classNames('number', toneClass(outcome))}>{written(outcome, result.format)}</td>
      <td className={classNames('number', toneClass(r))}>{written(r, formatR)}</td>
    </tr>
  );
}
