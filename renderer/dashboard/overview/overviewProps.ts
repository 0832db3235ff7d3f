import type { StartingBalance } from '../../../shared/accounts/startingBalance';
import type { DayResult } from '../../../shared/stats/dailyResults';
import type { DashboardStats } from '../../../shared/stats/dashboardStats';
import type { PerformanceStats } from '../../../shared/stats/performanceStats';
import type { TradesByDay } from '../../../shared/stats/tradesByDay';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';

export type Figures = { performance: PerformanceStats; stats: DashboardStats };

/** What every card of the overview gets; figures that only one card shows it works out itself. */
export type OverviewProps = {
  /** All trades shown, in exit order. */
  trades: readonly StoredTrade[];
  /** Those that have a result in the page's unit, in exit order. */
  counted: readonly StoredTrade[];
  byDay: TradesByDay;
  /** What the counted trades of each day came to. */
  days: readonly DayResult[];
  /** Of all trades, in dollars. */
  inDollars: Figures;
  /** Of the counted trades, in the page's unit. */
  inUnit: Figures;
  /** Writes what the counted trades came to: a dash when there are none, as in R before any trade has a risk. */
  writeTotal: (result: number) => string;
  balance: StartingBalance;
  /** Whether the results are before commissions, since the trades came without. */
  beforeCommissions: boolean;
  /** Whether rates are there for these trades, and only have to be applied. */
  ratesDue: boolean;
  /** The names of the prop accounts that reached their daily loss limit, by day. */
  limitDays: ReadonlyMap<string, readonly string[]>;
  show: ShowTrades;
  /** Opens the trades of a day, from where one steps to the other days. */
  openDay: (day: string, days: readonly string[]) => void;
  /** Shows where starting balances and commission rates are set. */
  openAccounts: () => void;
};
