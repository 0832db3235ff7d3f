import type { PropTrade } from '../../shared/accounts/accounts';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import { type PropTradePoint, propTradeSeries } from '../../shared/prop/propSeries';
import { group, single, type TradeGroup } from '../../shared/trades/tradeGroup';
import { groupBy } from '../../shared/values/groupBy';
import { longDate, monthLabel } from '../journal/dateLabels';
import type { ShowTrades } from '../trades/windows/useTradesWindow';

const known = new WeakMap<readonly PropAccountReport[], readonly PropTradePoint[]>();

/** The trades that can be opened, in exit order: those of deleted accounts are no longer in the journal. */
function openable(reports: readonly PropAccountReport[]): readonly PropTradePoint[] {
  const points = known.get(reports) ?? propTradeSeries(reports.filter(({ kept }) => kept === null));
  known.set(reports, points);
  return points;
}

/** Opens the accounts' trades of a day, with a step to the other days. */
export function openPropDay(
  show: ShowTrades,
  reports: readonly PropAccountReport[],
  day: string,
  days: readonly string[],
): void {
  const byDay = groupBy(openable(reports), (point) => point.day);
  show(
    'Day',
    'day',
    days.map((one) => groupOf(longDate(one), byDay.get(one))),
    days.indexOf(day),
  );
}

export function openPropMonth(
  show: ShowTrades,
  reports: readonly PropAccountReport[],
  month: string,
  months: readonly string[],
): void {
  const byMonth = groupBy(openable(reports), (point) => point.day.slice(0, 7));
  show(
    'Month',
    'month',
    months.map((one) => groupOf(monthLabel(one), byMonth.get(one))),
    months.indexOf(month),
  );
}

/** Opens one trade, with a step to the others; one of a deleted account opens nothing. */
export function openPropTrade(show: ShowTrades, reports: readonly PropAccountReport[], trade: PropTrade): void {
  const trades = openable(reports).map((point) => point.trade);
  // By the record itself: the id of a trade that was removed for good may be another trade's by now.
  show('Trade', 'trade', trades.map(single), trades.indexOf(trade));
}

function groupOf(title: string, points: readonly PropTradePoint[] = []): TradeGroup {
  return group(
    title,
    points.map(({ trade }) => trade),
  );
}
