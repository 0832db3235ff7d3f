import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../../shared/trades/trade';
import { group, type TradeGroup } from '../../../shared/trades/tradeGroup';
import { formatDay, tradeCount } from '../../../shared/values/format';
import { longDate } from '../../journal/dateLabels';

/** A run of trades in exit order, titled by its days and its length. */
export function runGroup(run: readonly StoredTrade[], prefix = ''): TradeGroup {
  const first = formatDay(run[0]?.entryTime.slice(0, 10) ?? '');
  const last = formatDay(run.at(-1)?.exitTime.slice(0, 10) ?? '');
  const span = first === last ? first : `${first} – ${last}`;
  return group(`${prefix}${span} · ${tradeCount(run.length)}`, run);
}

/** One group for each day, with all of its trades. */
export function groupsOfDays(days: readonly string[], byDay: TradesByDay): TradeGroup[] {
  return days.map((day) => group(longDate(day), byDay.get(day) ?? []));
}
