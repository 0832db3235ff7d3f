import { dashKey } from '../../journal/dashKey';
import { PAGES, type PageId } from '../../journal/pages';
import type { EdgeTab, ReportsTab } from '../../journal/pageTabs';
import { SETTINGS_SECTIONS } from '../../settings/settingsSections';
import { DASHBOARD_FIGURES, DASHBOARD_PANES, GOALS_PARTS } from './pageParts';

/** One place in the journal that the finder can open. */
export type FindEntry = {
  id: string;
  label: string;
  /** Where the place lives, as the result row says it. */
  where: string;
  keywords?: string;
  page: PageId;
  /** Find key of the element to light after the jump. */
  find?: string;
  edgeTab?: EdgeTab;
  reportsTab?: ReportsTab;
  settings?: { section: string; setting?: string };
};

const TABS: readonly FindEntry[] = [
  {
    id: 'edge:insights',
    label: 'Insights',
    where: 'Insights',
    keywords: 'what works',
    page: 'edge',
    edgeTab: 'insights',
  },
  {
    id: 'edge:simulator',
    label: 'Simulator',
    where: 'Insights',
    keywords: 'monte carlo prop pass payout',
    page: 'edge',
    edgeTab: 'simulator',
  },
  { id: 'reports:monthly', label: 'Monthly reports', where: 'Reports', page: 'reports', reportsTab: 'monthly' },
  { id: 'reports:weekly', label: 'Weekly reports', where: 'Reports', page: 'reports', reportsTab: 'weekly' },
  {
    id: 'reports:prop',
    label: 'Prop accounts',
    where: 'Reports',
    keywords: 'evaluation funded drawdown room payout',
    page: 'reports',
    reportsTab: 'prop',
  },
];

/** Every place that can be found. The order breaks ties in a search. */
export function buildFindIndex(): FindEntry[] {
  const goals = PAGES.find((page) => page.id === 'goals')?.label ?? 'goals';
  return [
    ...PAGES.map(
      (page): FindEntry => ({
        id: `page:${page.id}`,
        label: page.label,
        where: 'Page',
        keywords: page.summary,
        page: page.id,
      }),
    ),
    ...DASHBOARD_FIGURES.map(({ label, section, keywords }): FindEntry => {
      const key = dashKey(label);
      return { id: key, find: key, label, where: `Dashboard · ${section}`, keywords, page: 'dashboard' };
    }),
    ...DASHBOARD_PANES.map(({ id, label, keywords }): FindEntry => {
      const key = `pane:${id}`;
      return { id: key, find: key, label, where: 'Dashboard · Panes', keywords, page: 'dashboard' };
    }),
    ...TABS,
    ...GOALS_PARTS.map(
      ({ key, label, keywords }): FindEntry => ({ id: key, find: key, label, where: goals, keywords, page: 'goals' }),
    ),
    ...SETTINGS_SECTIONS.flatMap((section): FindEntry[] => [
      {
        id: `settings:${section.id}`,
        label: section.label,
        where: `Settings · ${section.group}`,
        keywords: [section.description, ...(section.keywords ?? [])].join(' '),
        page: 'settings',
        settings: { section: section.id },
      },
      ...section.settings
        .filter((setting) => setting !== section.label)
        .map(
          (setting): FindEntry => ({
            id: `settings:${section.id}:${setting}`,
            label: setting,
            where: `Settings · ${section.label}`,
            page: 'settings',
            settings: { section: section.id, setting },
          }),
        ),
    ]),
  ];
}
