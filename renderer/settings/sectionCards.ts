import type { ComponentType } from 'react';
import type { SettingsSectionId } from '../journal/pageTabs';
import { AccountsSection } from './accounts/AccountsSection';
import { BackupCard } from './backups/BackupCard';
import { DeletedTab } from './deleted/DeletedTab';
import { AppearanceCard } from './general/AppearanceCard';
import { DatesCard } from './general/DatesCard';
import { ReportsCard } from './general/ReportsCard';
import { SymbolsCard } from './general/SymbolsCard';
import { TradesTableCard } from './general/TradesTableCard';
import { WindowCard } from './general/WindowCard';
import { HelpCard } from './help/HelpCard';
import { ImportCard } from './import/ImportCard';
import { MediaCard } from './media/MediaCard';
import { ProfileCard } from './profile/ProfileCard';
import { RiskCard } from './risk/RiskCard';
import type { SectionProps } from './sectionProps';
import { AutoShotsCard } from './sierra/AutoShotsCard';
import { PriceDataCard } from './sierra/PriceDataCard';
import { StudyCard } from './sierra/StudyCard';
import { TagSettings } from './tags/TagSettings';
import { UpdatesCard } from './updates/UpdatesCard';

/** The cards of each section, by its id, from top to bottom. */
export const SECTION_CARDS: Readonly<Record<SettingsSectionId, readonly ComponentType<SectionProps>[]>> = {
  profile: [ProfileCard],
  appearance: [AppearanceCard],
  dates: [DatesCard],
  symbols: [SymbolsCard],
  tradesTable: [TradesTableCard],
  window: [WindowCard],
  reports: [ReportsCard],
  accounts: [AccountsSection],
  risk: [RiskCard],
  tags: [TagSettings],
  import: [ImportCard],
  study: [StudyCard],
  mfeMae: [PriceDataCard],
  screenshots: [MediaCard],
  autoShots: [AutoShotsCard],
  backup: [BackupCard],
  deleted: [DeletedTab],
  updates: [UpdatesCard],
  help: [HelpCard],
};
