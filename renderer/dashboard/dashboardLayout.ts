import { isRecord } from '../../shared/values/checks';
import { entriesById, type GridBox, savedBox } from '../kit/grid/gridBox';
import type { LayoutRecord } from '../kit/grid/useArrangedLayout';
import { type CardState, SUMMARY_SECTIONS, type SummarySection, savedCards } from './cardStates';
import { PANES } from './dashboardPanes';
import type { PaneId } from './paneIds';

const BOXES: readonly GridBox<PaneId>[] = [
  { id: 'netPnl', x: 0, y: 0, w: 12, h: 70, hidden: false },
  { id: 'tradeVolume', x: 12, y: 0, w: 12, h: 70, hidden: false },
  { id: 'riskProfile', x: 24, y: 0, w: 12, h: 70, hidden: false },
  { id: 'dayExtremes', x: 36, y: 0, w: 12, h: 70, hidden: false },
  { id: 'balance', x: 0, y: 70, w: 32, h: 121, hidden: false },
  { id: 'execution', x: 32, y: 70, w: 16, h: 59, hidden: false },
  { id: 'streaks', x: 32, y: 129, w: 16, h: 62, hidden: false },
  { id: 'calendar', x: 0, y: 191, w: 18, h: 98, hidden: false },
  { id: 'yearHeatmap', x: 18, y: 191, w: 30, h: 98, hidden: false },
  { id: 'yearly', x: 0, y: 289, w: 48, h: 68, hidden: false },
  { id: 'daily', x: 0, y: 357, w: 12, h: 83, hidden: false },
  { id: 'drawdown', x: 12, y: 357, w: 12, h: 83, hidden: false },
  { id: 'distribution', x: 24, y: 357, w: 12, h: 83, hidden: false },
  { id: 'instrumentPnl', x: 36, y: 357, w: 12, h: 83, hidden: false },
  { id: 'hourWeekday', x: 0, y: 440, w: 19, h: 183, hidden: false },
  { id: 'timeTable', x: 19, y: 440, w: 29, h: 100, hidden: false },
  { id: 'weekday', x: 19, y: 540, w: 14, h: 83, hidden: false },
  { id: 'timeOfDay', x: 33, y: 540, w: 15, h: 83, hidden: false },
  { id: 'rolling', x: 0, y: 623, w: 24, h: 83, hidden: false },
  { id: 'winRate', x: 24, y: 623, w: 24, h: 83, hidden: false },
  { id: 'mfe', x: 0, y: 706, w: 24, h: 83, hidden: false },
  { id: 'mae', x: 24, y: 706, w: 24, h: 83, hidden: false },
  { id: 'valueRanges', x: 0, y: 789, w: 48, h: 68, hidden: false },
  { id: 'monteCarlo', x: 0, y: 857, w: 48, h: 98, hidden: false },
  { id: 'notes', x: 0, y: 955, w: 48, h: 68, hidden: false },
];

/** The trader's arrangement of the dashboard. */
type DashboardLayout = {
  version: 3;
  cards: CardState[];
  grid: GridBox<PaneId>[];
  summaryHidden: SummarySection[];
};

const VERSION = 3;

export const DASHBOARD_LAYOUT: LayoutRecord<DashboardLayout> = {
  key: 'ui.dashboardLayout',
  fresh: () => ({
    version: VERSION,
    cards: savedCards([]),
    grid: BOXES.map((box) => ({ ...box })),
    summaryHidden: [],
  }),
  normalize(stored) {
    if (!isRecord(stored) || stored.version !== VERSION) return DASHBOARD_LAYOUT.fresh();
    const hidden = Array.isArray(stored.summaryHidden) ? stored.summaryHidden : [];
    return {
      version: VERSION,
      cards: savedCards(stored.cards),
      grid: savedGrid(stored.grid),
      summaryHidden: SUMMARY_SECTIONS.filter((section) => hidden.includes(section)),
    };
  },
  isCurrent: (stored) => isRecord(stored) && stored.version === VERSION,
};

/** Every pane once, in the order above; those that weren't stored stand below all others. */
function savedGrid(stored: unknown): GridBox<PaneId>[] {
  const entries = entriesById(stored);
  const kept = new Map(
    BOXES.filter(({ id }) => entries.has(id)).map((box) => [
      box.id,
      savedBox(entries.get(box.id), box, PANES[box.id].minSize),
    ]),
  );
  const bottom = Math.max(0, ...[...kept.values()].map(({ y, h }) => y + h));
  return BOXES.map((box) => kept.get(box.id) ?? { ...box, y: bottom + box.y });
}
