import type { ComponentType } from 'react';
import { CalendarPage } from '../calendar/CalendarPage';
import { WeeklyNoteButton } from '../calendar/sessions/WeeklyNoteButton';
import { DashboardPage } from '../dashboard/DashboardPage';
import { GalleryPage } from '../gallery/GalleryPage';
import { GoalsPage } from '../goals/GoalsPage';
import { EdgePage } from '../insights/EdgePage';
import { EdgeTabs } from '../insights/EdgeTabs';
import type { PageProps } from '../journal/pageProps';
import type { PageId } from '../journal/pages';
import { ReportsPage } from '../reports/ReportsPage';
import { ReportsTabs } from '../reports/ReportsTabs';
import { SettingsPage } from '../settings/SettingsPage';
import { TradesPage } from '../trades/TradesPage';

type PageView = {
  Page: ComponentType<PageProps>;
  /** Stands in the top bar before the filter. */
  Tabs?: ComponentType;
  /** Stands at the top bar's right end, after the filter. */
  TopBarEnd?: ComponentType<PageProps>;
};

/** What each page shows. */
export const PAGE_VIEWS: Readonly<Record<PageId, PageView>> = {
  dashboard: { Page: DashboardPage },
  trades: { Page: TradesPage, TopBarEnd: WeeklyNoteButton },
  calendar: { Page: CalendarPage },
  goals: { Page: GoalsPage },
  edge: { Page: EdgePage, Tabs: EdgeTabs },
  reports: { Page: ReportsPage, Tabs: ReportsTabs },
  gallery: { Page: GalleryPage },
  settings: { Page: SettingsPage },
};
