import {
  CalendarDays,
  FileChartColumn,
  Flag,
  Images,
  LayoutDashboard,
  List,
  type LucideIcon,
  Settings,
  Target,
} from 'lucide-react';

export type PageId = 'dashboard' | 'trades' | 'calendar' | 'goals' | 'edge' | 'reports' | 'gallery' | 'settings';

export type PageInfo = {
  id: PageId;
  label: string;
  icon: LucideIcon;
  group: 'Journal' | 'Review' | 'App';
  summary: string;
  /** Whether the global trade filter applies and its bar is shown. */
  filterable: boolean;
};

/** Every page, in the order of the menus. */
export const PAGES: readonly PageInfo[] = [
  {
    id: 'dashboard',
    label: 'Dashboard',
    icon: LayoutDashboard,
    group: 'Journal',
    summary: 'Stats, charts, calendar, and heatmaps for the selected trades.',
    filterable: true,
  },
  {
    id: 'trades',
    label: 'Trades',
    icon: List,
    group: 'Journal',
    summary: 'Every trade in one table, with notes and tags.',
    filterable: true,
  },
  {
    id: 'calendar',
    label: 'Calendar',
    icon: CalendarDays,
    group: 'Journal',
    summary: 'Daily and weekly results at a glance.',
    filterable: true,
  },
  {
    id: 'goals',
    label: 'Goals',
    icon: Flag,
    group: 'Journal',
    summary: 'Your goals and their progress, with your daily session notes and tags.',
    filterable: true,
  },
  {
    id: 'edge',
    label: 'Insights',
    icon: Target,
    group: 'Review',
    summary: 'What works, how often to trade, risk per trade, a simulator, and saved edges.',
    filterable: true,
  },
  {
    id: 'reports',
    label: 'Reports',
    icon: FileChartColumn,
    group: 'Review',
    summary: 'Prop firm accounts.',
    filterable: true,
  },
  {
    id: 'gallery',
    label: 'Gallery',
    icon: Images,
    group: 'Review',
    summary: 'Trade screenshots as cards.',
    filterable: true,
  },
  {
    id: 'settings',
    label: 'Settings',
    icon: Settings,
    group: 'App',
    summary: 'Preferences, data, and layout.',
    filterable: false,
  },
];

export function isPageId(value: unknown): value is PageId {
  return PAGES.some((page) => page.id === value);
}

export function findPage(id: PageId): PageInfo {
  const page = PAGES.find((candidate) => candidate.id === id);
  if (page === undefined) throw new Error(`Unknown page: ${id}`);
  return page;
}
