import type { PropTrade } from '../accounts/accounts';
import { entryDay } from '../time/tradingDay';
import { netPnl } from '../trades/risk';
import { compareText } from '../values/compareText';
import { roundCents } from '../values/money';
import { countedTrades } from './countedTrades';
import type { PropAccountReport } from './propAccountReports';
import { propEvents } from './propEvents';

export type DailyPnl = { day: string; pnl: number };
export type MonthlyPnl = { month: string; pnl: number };

type Judged = Pick<PropAccountReport, 'status'>;

const daily = new WeakMap<readonly Judged[], readonly DailyPnl[]>();

/** The accounts' results together, for each day that any of them traded. Several charts ask for those of one list. */
export function propDaily(reports: readonly Judged[]): readonly DailyPnl[] {
  const known = daily.get(reports);
  if (known) return known;
  const sums = new Map<string, number>();
  for (const { status } of reports) {
    for (const { day, pnl } of status.days) sums.set(day, (sums.get(day) ?? 0) + pnl);
  }
  const days = [...sums.keys()].sort().map((day) => ({ day, pnl: roundCents(sums.get(day) ?? 0) }));
  daily.set(reports, days);
  return days;
}

export function propMonthly(days: readonly DailyPnl[]): MonthlyPnl[] {
  const sums = new Map<string, number>();
  for (const { day, pnl } of days) {
    const month = day.slice(0, 7);
    sums.set(month, roundCents((sums.get(month) ?? 0) + pnl));
  }
  return [...sums].map(([month, pnl]) => ({ month, pnl }));
}

/** What was spent on fees and paid out up to a day. */
export type MoneyFlowPoint = { day: string; costs: number; payouts: number };

export function propMoneyFlow(reports: readonly PropAccountReport[]): MoneyFlowPoint[] {
  const points: MoneyFlowPoint[] = [];
  let costs = 0;
  let payouts = 0;
  for (const { day, kind, amount } of propEvents(reports)) {
    if (kind === 'fee') costs = roundCents(costs + amount);
    else if (kind === 'payout') payouts = roundCents(payouts + amount);
    else continue;
    if (points.at(-1)?.day === day) points.pop();
    points.push({ day, costs, payouts });
  }
  return points;
}

/** A trade of any account with the running result of all of them after it. */
export type PropTradePoint = { trade: PropTrade; day: string; total: number };

export function propTradeSeries(reports: readonly PropAccountReport[]): PropTradePoint[] {
  let total = 0;
  return reports
    .flatMap(({ rules, trades }) => countedTrades(rules, trades))
    .sort(byExit)
    .map((trade) => {
      total = roundCents(total + netPnl(trade));
      return { trade, day: entryDay(trade), total };
    });
}

function byExit(a: PropTrade, b: PropTrade): number {
  return compareText(a.exitTime, b.exitTime) || a.id - b.id;
}
