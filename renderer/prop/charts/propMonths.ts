import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { type MonthlyPnl, propDaily, propMonthly } from '../../../shared/prop/propSeries';

/** `trades` counts those that can be opened: none of deleted accounts. */
export type PropMonth = MonthlyPnl & { trades: number };

export function propMonths(reports: readonly PropAccountReport[]): PropMonth[] {
  const counts = new Map<string, number>();
  for (const { kept, status } of reports) {
    if (kept) continue;
    for (const { day, trades } of status.days) {
      const month = day.slice(0, 7);
      counts.set(month, (counts.get(month) ?? 0) + trades);
    }
  }
  return propMonthly(propDaily(reports)).map((row) => ({ ...row, trades: counts.get(row.month) ?? 0 }));
}

/** The month with the highest result; of equal ones the earliest. */
export function bestMonth(months: readonly PropMonth[]): PropMonth | undefined {
  return months.reduce<PropMonth | undefined>(
    (best, month) => (best && best.pnl >= month.pnl ? best : month),
    undefined,
  );
}
