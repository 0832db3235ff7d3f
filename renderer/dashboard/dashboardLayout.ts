/*
 * Defines the usual arrangement of the dashboard and turns whatever was stored into one that can
 * be used. `BOXES` serves both ends: a fresh layout copies it, and a stored one is rebuilt along
 * it, so the grid has each pane exactly once. A value of another version is dropped whole, while
 * one of the current version is repaired part by part.
 */
import { isRecord } from '../../shared/values/checks';
import { entriesById, type GridBox, gridBoxes, savedBox } from '../kit/grid/gridBox';
import type { LayoutRecord } from '../kit/grid/useArrangedLayout';
import { type CardState, SUMMARY_SECTIONS, type SummarySection, savedCards } from './cardStates';
import { PANES } from './dashboardPanes';
import type { PaneId } from './paneIds';

/**
 * The rows span 48 columns. Boxes side by side must end level to leave no gap: `balance` runs from
 * 70 to 191, and so do `execution` (59) and `streaks` (62) stacked beside it.
 */
const BOXES = gridBoxes<PaneId>({
  netPnl: { x: 0, y: 0, w: 12, h: 70 },
  tradeVolume: { x: 12, y: 0, w: 12, h: 70 },
  riskProfile: { x: 24, y: 0, w: 12, h: 70 },
  dayExtremes: { x: 36, y: 0, w: 12, h: 70 },
  balance: { x: 0, y: 70, w: 32, h: 121 },
  execution: { x: 32, y: 70, w: 16, h: 59 },
  streaks: { x: 32, y: 129, w: 16, h: 62 },
  calendar: { x: 0, y: 191, w: 18, h: 98 },
  yearHeatmap: { x: 18, y: 191, w: 30, h: 98 },
  yearly: { x: 0, y: 289, w: 48, h: 68 },
  daily: { x: 0, y: 357, w: 12, h: 83 },
  drawdown: { x: 12, y: 357, w: 12, h: 83 },
  distribution: { x: 24, y: 357, w: 12, h: 83 },
  instrumentPnl: { x: 36, y: 357, w: 12, h: 83 },
  hourWeekday: { x: 0, y: 440, w: 19, h: 183 },
  timeTable: { x: 19, y: 440, w: 29, h: 100 },
  weekday: { x: 19, y: 540, w: 14, h: 83 },
  timeOfDay: { x: 33, y: 540, w: 15, h: 83 },
  rolling: { x: 0, y: 623, w: 24, h: 83 },
  winRate: { x: 24, y: 623, w: 24, h: 83 },
  mfe: { x: 0, y: 706, w: 24, h: 83 },
  mae: { x: 24, y: 706, w: 24, h: 83 },
  valueRanges: { x: 0, y: 789, w: 48, h: 68 },
  monteCarlo: { x: 0, y: 857, w: 48, h: 98 },
  notes: { x: 0, y: 955, w: 48, h: 68 },
});

/** The trader's arrangement of the dashboard. */
type DashboardLayout = {
  /**
   * Must change together with `VERSION`, which is assigned to it.
   */
  version: 3;
  cards: CardState[];
  grid: GridBox<PaneId>[];
  summaryHidden: SummarySection[];
};

const VERSION = 3;

export const DASHBOARD_LAYOUT: LayoutRecord<DashboardLayout> = {
  key: 'ui.dashboardLayout',
  // Copies each box, so that changing a layout can't change `BOXES` itself.
  fresh: () => ({
    version: VERSION,
    cards: savedCards([]),
    grid: BOXES.map((box) => ({ ...box })),
    summaryHidden: [],
  }),
  normalize(stored) {
    if (!isRecord(stored) || stored.version !== VERSION) return DASHBOARD_LAYOUT.fresh();
    // Anything but a list counts as nothing hidden. Filtering the known sections, rather than the
    // stored ones, drops doubles and unknown names and sets the order: streaks, keys, keys, other
    // becomes keys, streaks.
    const hidden = Array.isArray(stored.summaryHidden) ? stored.summaryHidden : [];
    return {
      version: VERSION,
      cards: savedCards(stored.cards),
      grid: savedGrid(stored.grid),
      summaryHidden: SUMMARY_SECTIONS.filter((section) => hidden.includes(section)),
    };
  },
  // Looks at the version only; damaged parts are left to `normalize`.
  isCurrent: (stored) => isRecord(stored) && stored.version === VERSION,
};

/** Every pane once, in the order above; those that weren't stored stand below all others. */
function savedGrid(stored: unknown): GridBox<PaneId>[] {
  const entries = entriesById(stored);
  // Only stored panes go into the map, so that the bottom below is measured from them alone. The
  // usual box and the pane's smallest size are passed along for mending an entry.
  const kept = new Map(
    BOXES.filter(({ id }) => entries.has(id)).map((box) => [
      box.id,
      savedBox(entries.get(box.id), box, PANES[box.id].minSize),
    ]),
  );
  // The 0 matters when nothing was stored, as `Math.max` of nothing is -Infinity; the panes then
  // stand in their usual places. Otherwise the missing ones move down by the same amount and keep
  // their arrangement among themselves: with a bottom of 500, `notes` goes from 955 to 1455.
  const bottom = Math.max(0, ...[...kept.values()].map(({ y, h }) => y + h));
  return BOXES.map((box) => kept.get(box.id) ?? { ...box, y: bottom + box.y });
}
