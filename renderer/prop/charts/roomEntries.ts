import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { drawdownFill, type MeterFill } from '../rooms';

/** `share` is 0 for an account that failed, whatever room it has since made. */
export type RoomEntry = MeterFill & { report: PropAccountReport; breached: boolean };

/** The accounts that have a drawdown limit, the one with the most room first. */
export function roomEntries(reports: readonly PropAccountReport[]): RoomEntry[] {
  return reports
    .filter(({ rules }) => rules.drawdown > 0)
    .map((report): RoomEntry => {
      const breached = report.status.breachDay !== null;
      return breached ? { report, breached, share: 0, tone: 'fall' } : { report, breached, ...drawdownFill(report) };
    })
    .sort((a, b) => b.share - a.share);
}

export function roomText({ breached, share }: RoomEntry): string {
  return breached ? 'Breached' : `${Math.round(share * 100)}%`;
}
