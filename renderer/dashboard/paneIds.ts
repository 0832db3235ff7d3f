/*
 * Lists the dashboard's panes by heading and derives the id types from that list, so a pane added
 * there is known to the types at once. The three checks sort an id into overview, calendar or
 * chart panes and narrow its type.
 */
import { isOneOf } from '../../shared/values/checks';

/** The panes of the dashboard under the headings by which one jumps to them. */
export const PANE_SECTIONS = {
  Overview: ['netPnl', 'tradeVolume', 'riskProfile', 'dayExtremes', 'balance', 'execution', 'streaks'],
  Calendars: ['calendar', 'yearHeatmap', 'yearly'],
  'Results over time': ['daily', 'drawdown', 'rolling', 'winRate', 'distribution'],
  'When you trade': ['hourWeekday', 'timeTable', 'weekday', 'timeOfDay'],
  'What you trade & how you exit': ['instrumentPnl', 'mfe', 'mae'],
  'Market conditions': ['valueRanges'],
  'Risk outlook': ['monteCarlo'],
  Notes: ['notes'],
} as const;

type Sections = typeof PANE_SECTIONS;

/**
 * The union of the ids under all headings; it stays exact because the list is declared as const.
 */
export type PaneId = Sections[keyof Sections][number];
export type OverviewPaneId = Sections['Overview'][number];
export type CalendarPaneId = Sections['Calendars'][number];
/** The panes that can be opened large. */
export type ChartPaneId = Exclude<PaneId, OverviewPaneId | CalendarPaneId>;

export function isOverviewPane(id: PaneId): id is OverviewPaneId {
  return isOneOf(id, PANE_SECTIONS.Overview);
}

export function isCalendarPane(id: PaneId): id is CalendarPaneId {
  return isOneOf(id, PANE_SECTIONS.Calendars);
}

/**
 * Whatever is in neither of the other two groups. A pane under a new heading therefore counts as a
 * chart pane, here and in ChartPaneId.
 */
export function isChartPane(id: PaneId): id is ChartPaneId {
  return !isCalendarPane(id) && !isOverviewPane(id);
}
