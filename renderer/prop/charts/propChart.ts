import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';

export type PropChartProps = {
  title: string;
  reports: readonly PropAccountReport[];
  onShowTrades: ShowTrades;
  onOpenAccount: (report: PropAccountReport) => void;
};

/** Whether their lines need more room than a chart of the usual height has. */
export function hasManyAccounts(accounts: readonly unknown[]): boolean {
  return accounts.length > 6;
}
