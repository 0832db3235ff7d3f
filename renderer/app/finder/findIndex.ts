/*
 * Builds the flat list that the finder searches, out of the pages, the words in `pageParts.ts` and
 * the settings sections. Each entry carries both what is searched (`label`, `where`, `keywords`)
 * and what the jump needs: a page, and where it applies a tab, a settings section or a find key.
 * `useFindJump` reads those fields, so a new kind of place needs its target set here and handled
 * there.
 */
import { dashKey } from '../../journal/dashKey';
import { findPage, PAGES, type PageId } from '../../journal/pages';
import { EDGE_TABS, type EdgeTab, REPORTS_TABS, type ReportsTab, type SettingsSectionId } from '../../journal/pageTabs';
import { SETTINGS_SECTIONS } from '../../settings/settingsSections';
import { DASHBOARD_FIGURES, EDGE_TAB_WORDS, GOALS_PARTS, PANE_WORDS, REPORTS_TAB_WORDS } from './pageParts';

/** One place in the journal that the finder can open. */
export type FindEntry = {
  /**
   * Serves as the React key of the result row, so it must be unique in the whole index; the
   * prefixes keep the kinds apart.
   */
  id: string;
  label: string;
  /** Where the place lives, as the result row says it. */
  where: string;
  /**
   * Searched but not shown in the row. A match that needs these words ranks below one on the label
   * alone.
   */
  keywords?: string;
  page: PageId;
  /** Find key of the element to light after the jump. */
  find?: string;
  edgeTab?: EdgeTab;
  reportsTab?: ReportsTab;
  /**
   * Without `setting`, the jump opens the section and lights nothing.
   */
  settings?: { section: SettingsSectionId; setting?: string };
};

/** Every place that can be found. The order breaks ties in a search. */
export function buildFindIndex(): FindEntry[] {
  const goals = findPage('goals').label;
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
      // One key serves as id and find key, so the dashboard has to mark the figure with the same
      // `dashKey` result.
      const key = dashKey(label);
      return { id: key, find: key, label, where: `Dashboard · ${section}`, keywords, page: 'dashboard' };
    }),
    ...Object.entries(PANE_WORDS).map(([id, words]): FindEntry => {
      // Figures stand before panes. "net p&l" scores 0 for the figure and for the pane of that
      // name, and the stable sort lists the figure first.
      const key = `pane:${id}`;
      return { id: key, find: key, ...words, where: 'Dashboard · Panes', page: 'dashboard' };
    }),
    ...EDGE_TABS.map(
      (tab): FindEntry => ({
        id: `edge:${tab}`,
        ...EDGE_TAB_WORDS[tab],
        where: 'Insights',
        page: 'edge',
        edgeTab: tab,
      }),
    ),
    ...REPORTS_TABS.map(
      (tab): FindEntry => ({
        id: `reports:${tab}`,
        ...REPORTS_TAB_WORDS[tab],
        where: 'Reports',
        page: 'reports',
        reportsTab: tab,
      }),
    ),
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
