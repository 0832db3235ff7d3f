/*
 * Lays out the cards that sum up the shown prop accounts and passes on what their buttons do. The
 * figures are worked out once from the reports and shared by three cards, while the combined chart
 * takes the reports themselves.
 */
import { useMemo } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { propOverview } from '../../../shared/prop/propOverview';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import { ExtremesCard } from './ExtremesCard';
import { PropCombinedPnl } from './PropCombinedPnl';
import styles from './PropOverviewPanel.module.css';
import { StandingCard } from './StandingCard';
import { SummaryCard } from './SummaryCard';

type PropOverviewPanelProps = {
  reports: readonly PropAccountReport[];
  onOpen: (report: PropAccountReport) => void;
  onJumpToAccounts: () => void;
  onShowTrades: ShowTrades;
};

/** All shown accounts together. */
export function PropOverviewPanel({ reports, onOpen, onJumpToAccounts, onShowTrades }: PropOverviewPanelProps) {
  // Worked out again when the array is replaced, not when it is changed in place.
  const overview = useMemo(() => propOverview(reports), [reports]);
  return (
    // biome-ignore lint/a11y/useSemanticElements: no fieldset, as nothing is filled in
    <div role="group" aria-label="Prop accounts overview" className={styles.overview}>
      <SummaryCard overview={overview} />
      <StandingCard overview={overview} onJump={onJumpToAccounts} />
      <ExtremesCard overview={overview} reports={reports} onOpen={onOpen} />
      <PropCombinedPnl reports={reports} onShowTrades={onShowTrades} />
    </div>
  );
}
