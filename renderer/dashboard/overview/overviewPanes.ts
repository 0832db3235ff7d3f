/*
 * Maps the id of each overview pane to the card that draws it. The cards take the same props, so a
 * caller can look one up by id and render it without knowing which it is.
 */
import type { ComponentType } from 'react';
import type { OverviewPaneId } from '../paneIds';
import { BalanceCard } from './BalanceCard';
import { DayExtremesCard } from './DayExtremesCard';
import { ExecutionCard } from './ExecutionCard';
import { NetPnlCard } from './NetPnlCard';
import type { OverviewProps } from './overviewProps';
import { RiskCard } from './RiskCard';
import { StreaksCard } from './StreaksCard';
import { VolumeCard } from './VolumeCard';

/**
 * The Record type demands a card for every id under Overview in PANE_SECTIONS.
 */
export const OVERVIEW_PANES: Readonly<Record<OverviewPaneId, ComponentType<OverviewProps>>> = {
  netPnl: NetPnlCard,
  tradeVolume: VolumeCard,
  riskProfile: RiskCard,
  dayExtremes: DayExtremesCard,
  balance: BalanceCard,
  execution: ExecutionCard,
  streaks: StreaksCard,
};
