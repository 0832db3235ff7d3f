/*
 * Defines the panes of the calendar page, their starting boxes and the record that reads a saved
 * arrangement. normalize accepts any stored value: another version gives the fresh layout, and
 * otherwise each box is mended against its default and the smallest size of its pane.
 */
import { isOneOf, isRecord } from '../../shared/values/checks';
import { entriesById, type GridBox, gridBoxes, savedBox } from '../kit/grid/gridBox';
import type { GridPane } from '../kit/grid/gridPane';
import type { LayoutRecord } from '../kit/grid/useArrangedLayout';
import { MONTH_FIGURE_IDS, type MonthFigureId } from './monthFigureIds';

export type CalendarBoxId = 'calendar' | 'figures' | 'heatmap' | 'yearly';

export const CALENDAR_PANES: Record<CalendarBoxId, GridPane> = {
  calendar: {
    title: 'Calendar',
    minSize: { w: 16, h: 80 },
    alwaysShown: true,
    fullSize: { width: 1290, height: 564 },
  },
  figures: { title: 'Month figures', minSize: { w: 7, h: 48 }, height: 'content' },
  heatmap: { title: 'Yearly P&L heatmap', minSize: { w: 24, h: 48 }, height: 'exact' },
  yearly: { title: 'Yearly performance', minSize: { w: 16, h: 32 }, height: 'exact' },
};

/**
 * The figures fill columns 0 to 12 and the calendar 12 to 48. The heatmap starts at 160, where
 * both end, and the yearly table at 160 + 72 = 232. The order here is also the order of the boxes
 * in a layout.
 */
const BOXES = gridBoxes<CalendarBoxId>({
  calendar: { x: 12, y: 0, w: 36, h: 160 },
  figures: { x: 0, y: 0, w: 12, h: 160 },
  heatmap: { x: 0, y: 160, w: 48, h: 72 },
  yearly: { x: 0, y: 232, w: 48, h: 64 },
});

/** The trader's arrangement of the calendar page. */
type CalendarLayout = {
  version: 4;
  boxes: GridBox<CalendarBoxId>[];
  /** In the order in which they were hidden. */
  hiddenFigures: MonthFigureId[];
};

/**
 * Raising it discards every arrangement saved under another number. The literal in CalendarLayout
 * has to change with it.
 */
const VERSION = 4;

export const CALENDAR_LAYOUT: LayoutRecord<CalendarLayout> = {
  key: 'ui.calendarLayout',
  // Copies each box, so that a change to a layout cannot reach the shared defaults.
  fresh: () => ({ version: VERSION, boxes: BOXES.map((box) => ({ ...box })), hiddenFigures: [] }),
  normalize(stored) {
    if (!isRecord(stored) || stored.version !== VERSION) return CALENDAR_LAYOUT.fresh();
    // The result is built from BOXES and not from these entries, so each known box appears exactly
    // once and unknown ids fall away.
    const entries = entriesById(stored.boxes);
    // Anything but an array counts as nothing hidden. Unknown ids and repeats are dropped below,
    // and the order of first appearance is kept.
    const hidden = Array.isArray(stored.hiddenFigures) ? stored.hiddenFigures : [];
    return {
      version: VERSION,
      boxes: BOXES.map((box) => savedBox(entries.get(box.id), box, CALENDAR_PANES[box.id].minSize)),
      hiddenFigures: [...new Set(hidden.filter((id) => isOneOf(id, MONTH_FIGURE_IDS)))],
    };
  },
  isCurrent: (stored) => isRecord(stored) && stored.version === VERSION,
};
