/*
 * Gathers what the overview cards share into one props object. The trades shown feed the groups by
 * day, the dollar figures, the starting balance and the commission checks; the counted trades feed
 * the daily results and the figures in the page's unit. Days on which a loss limit was reached
 * come from all trades of the journal instead. The object is new on each render, but its derived
 * fields keep their identity until their inputs change, which lets memoized cards such as
 * VolumeCard skip a render.
 */
import { useCallback, useMemo } from 'react';
import type { CommissionSetup } from '../../../shared/accounts/commissions';
import { awaitsRecompute, lacksCommissions } from '../../../shared/accounts/lacksCommissions';
import { startingBalance } from '../../../shared/accounts/startingBalance';
import { type PropHealthRow, propHealth } from '../../../shared/prop/propHealth';
import { dailyResults } from '../../../shared/stats/dailyResults';
import { type DashboardStats, dashboardStats } from '../../../shared/stats/dashboardStats';
import { type PerformanceStats, performanceStats } from '../../../shared/stats/performanceStats';
import { tradesByDay } from '../../../shared/stats/tradesByDay';
import type { ValueFunction } from '../../../shared/stats/valueFunction';
import type { RMode } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { addToGroup } from '../../../shared/values/groupBy';
import type { PageProps } from '../../journal/pageProps';
import { useResultUnit } from '../../journal/resultUnit';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import type { Figures, OverviewProps } from './overviewProps';
import { groupsOfDays } from './tradeSpans';

type OverviewInputs = Pick<PageProps, 'allTrades' | 'filter' | 'today' | 'openSettings'> & {
  trades: readonly StoredTrade[];
  setup: CommissionSetup;
  counted: readonly StoredTrade[];
  show: ShowTrades;
};

/** The figures that several cards share, each worked out once for every change of what it comes from. */
export function useOverview(inputs: OverviewInputs): OverviewProps {
  const { trades, setup, counted, show, allTrades, filter, today, openSettings } = inputs;
  const { accounts, settings } = setup;
  const { unit, rMode, value, format } = useResultUnit();

  const byDay = useMemo(() => tradesByDay(trades), [trades]);
  const days = useMemo(() => dailyResults(counted, value), [counted, value]);
  const inDollars = useMemo(() => figuresOf(trades, rMode), [trades, rMode]);
  // In dollars both names point to the same object, so what one card has worked out there is ready
  // for the other.
  const inUnit = useMemo(
    () => (unit === 'dollars' ? inDollars : figuresOf(counted, rMode, value)),
    [unit, inDollars, counted, value, rMode],
  );
  const hasResults = counted.length > 0;
  // Depends on whether there are results, not on the trades, so the function stays the same while
  // trades merely change.
  const writeTotal = useCallback((result: number) => (hasResults ? format(result) : '—'), [hasResults, format]);
  const balance = useMemo(() => startingBalance(accounts, trades), [accounts, trades]);
  const beforeCommissions = useMemo(
    () => lacksCommissions(trades, allTrades ?? trades, settings),
    [trades, allTrades, settings],
  );
  // Asked only when commissions are lacking; otherwise the second check doesn't run.
  const ratesDue = useMemo(
    () => beforeCommissions && awaitsRecompute(trades, settings),
    [beforeCommissions, trades, settings],
  );
  // Without the full list no day is marked, since the shown trades may be only a part of an
  // account's day. It depends on the account filter alone, so other filters don't set it off
  // again.
  const limitDays = useMemo(
    () => limitDaysOf(propHealth(accounts, allTrades ?? [], filter.accounts, today)),
    [accounts, allTrades, filter.accounts, today],
  );

  // The given day must be in the given list, as its place there decides which group opens first.
  // The groups hold all trades of a day, also those without a result in the page's unit.
  const openDay = useCallback(
    (day: string, days: readonly string[]) => show('Day', 'day', groupsOfDays(days, byDay), days.indexOf(day)),
    [show, byDay],
  );
  const openAccounts = useCallback(() => openSettings('accounts'), [openSettings]);
  return {
    trades,
    counted,
    byDay,
    days,
    inDollars,
    inUnit,
    writeTotal,
    balance,
    beforeCommissions,
    ratesDue,
    limitDays,
    show,
    openDay,
    openAccounts,
  };
}

/** Each half is worked out by the first card that reads it: between two cards the window takes clicks and keys. */
function figuresOf(trades: readonly StoredTrade[], rMode: RMode, value?: ValueFunction): Figures {
  // Undefined means not worked out yet; each half is kept from its first reading on.
  let performance: PerformanceStats | undefined;
  let stats: DashboardStats | undefined;
  return {
    // A getter, so destructuring or spreading the object already sets off the calculation. Read a
    // half only where it is shown.
    get performance() {
      performance ??= performanceStats(trades, value);
      return performance;
    },
    get stats() {
      stats ??= dashboardStats(trades, rMode, value);
      return stats;
    },
  };
}

/** The names of the accounts that reached their daily loss limit, by day. */
function limitDaysOf(accounts: readonly PropHealthRow[]): Map<string, string[]> {
  // A day on which two accounts reached their limit gathers both names; a day without any has no
  // entry.
  const names = new Map<string, string[]>();
  for (const { displayName, limitDays } of accounts) {
    for (const day of limitDays) addToGroup(names, day, displayName);
  }
  return names;
}
