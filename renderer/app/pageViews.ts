import type { ComponentType } from 'react';
import { WeeklyNoteButton } from '../calendar/sessions/WeeklyNoteButton';
import { DashboardPage } from '../dashboard/DashboardPage';
import { EdgeTabs } from '../insights/EdgeTabs';
import type { PageProps } from '../journal/pageProps';
import type { PageId } from '../journal/pages';
import { ownScript } from '../kit/background/ownScript';
import { ReportsTabs } from '../reports/ReportsTabs';

type PageView = {
  Page: ComponentType<PageProps>;
  /** Stands in the top bar before the filter. */
  Tabs?: ComponentType;
  /** Stands at the top bar's right end, after the filter. */
  TopBarEnd?: ComponentType<PageProps>;
};

/** What each page shows. The program starts with the dashboard; every other page is a script of its own. */
export const PAGE_VIEWS: Readonly<Record<PageId, PageView>> = {
  dashboard: { Page: DashboardPage },
  trades: {
    Page: ownScript(async () => (await import('../trades/TradesPage')).TradesPage),
    TopBarEnd: WeeklyNoteButton,
  },
  calendar: { Page: ownScript(async () => (await import('../calendar/CalendarPage')).CalendarPage) },
  goals: { Page: ownScript(async () => (await import('../goals/GoalsPage')).GoalsPage) },
  edge: { Page: ownScript(async () => (await import('../insights/EdgePage')).EdgePage), Tabs: EdgeTabs },
  reports: { Page: ownScript(async () => (await import('../reports/ReportsPage')).ReportsPage), Tabs: ReportsTabs },
  gallery: { Page: ownScript(async () => (await import('../gallery/GalleryPage')).GalleryPage) },
  settings: { Page: ownScript(async () => (await import('../settings/SettingsPage')).SettingsPage) },
};
