import type { Goal } from '../../shared/goals/goals';
import { goalTrades } from '../../shared/goals/goalTrades';
import { tradesByDay } from '../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { longDate } from '../journal/dateLabels';
import type { ShowTrades } from '../trades/windows/useTradesWindow';

/** Opens the goal's trades of a day; steps lead through those of the days, given in order, that have any. */
export function openDays(
  show: ShowTrades,
  goal: Pick<Goal, 'accounts'>,
  trades: readonly StoredTrade[],
  days: readonly string[],
  day: string,
): void {
  const byDay = tradesByDay(goalTrades(goal, trades, days[0] ?? day, days.at(-1) ?? day));
  const traded = days.filter((one) => byDay.has(one));
  const groups = traded.map((one) => group(longDate(one), byDay.get(one) ?? []));
  show('Day', 'day', groups, traded.indexOf(day));
}
