import type { ComponentType } from 'react';
import { AppearanceCard } from './general/AppearanceCard';
import { DatesCard } from './general/DatesCard';
import { ReportsCard } from './general/ReportsCard';
import { SymbolsCard } from './general/SymbolsCard';
import { TradesTableCard } from './general/TradesTableCard';
import { WindowCard } from './general/WindowCard';
import { HelpCard } from './help/HelpCard';
import { ProfileCard } from './profile/ProfileCard';
import { RiskCard } from './risk/RiskCard';
import type { SectionProps } from './sectionProps';
import { UpdatesCard } from './updates/UpdatesCard';

/** The cards of each section, by its id, from top to bottom. */
export const SECTION_CARDS: Partial<Record<string, readonly ComponentType<SectionProps>[]>> = {
  profile: [ProfileCard],
  appearance: [AppearanceCard],
  dates: [DatesCard],
  symbols: [SymbolsCard],
  tradesTable: [TradesTableCard],
  window: [WindowCard],
  reports: [ReportsCard],
  risk: [RiskCard],
  updates: [UpdatesCard],
  help: [HelpCard],
};
