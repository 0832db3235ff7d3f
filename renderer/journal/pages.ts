/*
 * Describes the pages of the app: their order, menu texts, icons and groups, and whether the trade
 * filter applies. The id list sets the order and gives the id type, the record holds the details
 * by id, and the lookup joins the two.
 */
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
import { isOneOf } from '../../shared/values/checks';

/** Every page, in the order of the menus. */
const PAGE_IDS = ['dashboard', 'trades', 'calendar', 'goals', 'edge', 'reports', 'gallery', 'settings'] as const;

export type PageId = (typeof PAGE_IDS)[number];

export type PageInfo = {
  id: PageId;
  label: string;
  icon: LucideIcon;
  group: 'Journal' | 'Review' | 'App';
  summary: string;
  /** Whether the global trade filter applies and its bar is shown. */
  filterable: boolean;
};

/**
 * The record is keyed by the id type, so a page added to the id list doesn't compile until it is
 * described here. The id itself is left out, as the key already says it.
 */
const ABOUT: Readonly<Record<PageId, Omit<PageInfo, 'id'>>> = {
  dashboard: {
    label: 'Dashboard',
    icon: LayoutDashboard,
    group: 'Journal',
    summary: 'Stats, charts, calendar, and heatmaps for the selected trades.',
    filterable: true,
  },
  trades: {
    label: 'Trades',
    icon: List,
    group: 'Journal',
    summary: 'Every trade in one table, with notes and tags.',
    filterable: true,
  },
  calendar: {
    label: 'Calendar',
    icon: CalendarDays,
    group: 'Journal',
    summary: 'Daily and weekly results at a glance.',
    filterable: true,
  },
  goals: {
    label: 'Goals',
    icon: Flag,
    group: 'Journal',
    summary: 'Your goals and their progress, with your daily session notes and tags.',
    filterable: true,
  },
  edge: {
    label: 'Insights',
    icon: Target,
    group: 'Review',
    summary: 'What works, how often to trade, risk per trade, a simulator, and saved edges.',
    filterable: true,
  },
  reports: {
    label: 'Reports',
    icon: FileChartColumn,
    group: 'Review',
    summary: 'Prop firm accounts.',
    filterable: true,
  },
  gallery: {
    label: 'Gallery',
    icon: Images,
    group: 'Review',
    summary: 'Trade screenshots as cards.',
    filterable: true,
  },
  settings: {
    label: 'Settings',
    icon: Settings,
    group: 'App',
    summary: 'Preferences, data, and layout.',
    filterable: false,
  },
};

/**
 * Built while the module loads, so the record above has to be initialised before this line; the
 * lookup below is a function declaration and can be used early.
 */
export const PAGES: readonly PageInfo[] = PAGE_IDS.map(findPage);

export function isPageId(value: unknown): value is PageId {
  return isOneOf(value, PAGE_IDS);
}

/**
 * Makes a new object on each call, so compare pages by id and not by identity.
 */
export function findPage(id: PageId): PageInfo {
  return { id, ...ABOUT[id] };
}
