/*
 * Holds the ids of tabs and settings sections, with a type and a check for each list. Both come
 * from the same constant array, so an id added there is known to the compiler and at run time
 * alike.
 */
import { isOneOf } from '../../shared/values/checks';

/** The tabs of the Insights and Reports pages and the sections of Settings, which other pages lead to. */
export const EDGE_TABS = ['insights', 'simulator'] as const;
export const REPORTS_TABS = ['monthly', 'weekly', 'prop'] as const;
export const SETTINGS_SECTION_IDS = [
  'profile',
  'appearance',
  'dates',
  'symbols',
  'tradesTable',
  'window',
  'reports',
  'accounts',
  'risk',
  'tags',
  'import',
  'study',
  'mfeMae',
  'screenshots',
  'autoShots',
  'backup',
  'deleted',
  'updates',
  'help',
] as const;

export type EdgeTab = (typeof EDGE_TABS)[number];
export type ReportsTab = (typeof REPORTS_TABS)[number];
export type SettingsSectionId = (typeof SETTINGS_SECTION_IDS)[number];

export function isEdgeTab(value: unknown): value is EdgeTab {
  return isOneOf(value, EDGE_TABS);
}

export function isReportsTab(value: unknown): value is ReportsTab {
  return isOneOf(value, REPORTS_TABS);
}

/**
 * Narrows a value of unknown type, so that the caller can use it as a section id without a cast.
 */
export function isSettingsSectionId(value: unknown): value is SettingsSectionId {
  return isOneOf(value, SETTINGS_SECTION_IDS);
}
