import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { ShowTrades } from '../../trades/useTradesWindow';

export type PropChartProps = {
  title: string;
  reports: readonly PropAccountReport[];
  onShowTrades: ShowTrades;
  onOpenAccount: (report: PropAccountReport) => void;
};
