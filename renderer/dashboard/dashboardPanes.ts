/*
 * Holds the fixed titles and size limits of the dashboard's panes, and turns them into what the
 * grid takes for the unit now shown. The table itself is not written to: gridPanes copies it, asks
 * paneTitle for each title under the current unit, and adds data marks with the pane's id, title
 * and section. Titles therefore follow the unit, while sizes and heights stay as the table has
 * them.
 */
import type { PageResultUnit } from '../journal/resultUnit';
import type { BoxSize } from '../kit/grid/gridBox';
import type { GridPane } from '../kit/grid/gridPane';
import { GUIDE_GROUP, GUIDE_NAME } from '../kit/scrollGuide/guideMarks';
import { PANE_SECTIONS, type PaneId } from './paneIds';

type DashboardPane = {
  title: string;
  /** Where the title names the unit of the results. */
  titleInR?: string;
  minSize: BoxSize;
  height?: GridPane['height'];
};

/**
 * Spread into the entries of the figure cards. With `as const` the height keeps the literal type
 * 'content' instead of widening to string.
 */
const CARD = { minSize: { w: 10, h: 30 }, height: 'content' } as const;
const TALL: BoxSize = { w: 14, h: 60 };
const TABLE: BoxSize = { w: 16, h: 30 };
const CHART: BoxSize = { w: 10, h: 43 };

/**
 * Keyed by the full PaneId type, so an id added there without an entry here does not compile.
 */
export const PANES: Record<PaneId, DashboardPane> = {
  netPnl: { title: 'Net P&L', ...CARD },
  tradeVolume: { title: 'Trades & profit factor', ...CARD },
  riskProfile: { title: 'Risk profile', ...CARD },
  dayExtremes: { title: 'Best & worst day', ...CARD },
  balance: { title: 'Balance', minSize: TALL },
  execution: { title: 'Trade execution', ...CARD },
  streaks: { title: 'Streaks & discipline', ...CARD },
  calendar: { title: 'Calendar', minSize: TALL, height: 'content' },
  yearHeatmap: { title: 'Yearly P&L heatmap', minSize: TABLE, height: 'content' },
  yearly: { title: 'Yearly performance', minSize: TABLE, height: 'exact' },
  daily: { title: 'Daily P&L', titleInR: 'Daily R', minSize: CHART },
  drawdown: { title: 'Drawdown', minSize: CHART },
  rolling: { title: 'Rolling average P&L', titleInR: 'Rolling average R', minSize: CHART },
  winRate: { title: 'Win rate (10-day rolling)', minSize: CHART },
  distribution: { title: 'P&L distribution', titleInR: 'R distribution', minSize: CHART },
  hourWeekday: { title: 'Hour × weekday ($)', titleInR: 'Hour × weekday (R)', minSize: TALL, height: 'content' },
  timeTable: { title: 'Time ranges', minSize: TABLE },
  weekday: { title: 'P&L by weekday', titleInR: 'R by weekday', minSize: CHART },
  timeOfDay: { title: 'P&L by time of day', titleInR: 'R by time of day', minSize: CHART },
  instrumentPnl: { title: 'Instrument P&L', titleInR: 'Instrument R', minSize: CHART, height: 'content' },
  mfe: { title: 'MFE vs P&L ($)', minSize: CHART },
  mae: { title: 'MAE vs P&L ($)', minSize: CHART },
  valueRanges: { title: 'Results by value', minSize: TABLE, height: 'exact' },
  monteCarlo: { title: 'Monte Carlo simulation', minSize: CHART },
  notes: { title: 'Notes', minSize: CHART },
};

export function paneTitle(id: PaneId, { unit, title: total }: PageResultUnit): string {
  // The net P&L pane takes the page's own title for the total, so its title in the table is not
  // what comes out here.
  if (id === 'netPnl') return total;
  const { title, titleInR } = PANES[id];
  // A pane without titleInR keeps its one title in both units: under 'r', 'daily' reads 'Daily R'
  // while 'drawdown' still reads 'Drawdown'.
  return unit === 'r' && titleInR !== undefined ? titleInR : title;
}

/** What the grid has to know of the panes while results are shown so. */
export function gridPanes(result: PageResultUnit): Record<PaneId, GridPane> {
  // A shallow copy: its entries are still the objects of PANES, so the loop below has to replace
  // them and must not write into them.
  const panes: Record<PaneId, GridPane> = { ...PANES };
  for (const [section, ids] of Object.entries(PANE_SECTIONS)) {
    for (const id of ids) {
      const title = paneTitle(id, result);
      const marks = { 'data-find': `pane:${id}`, [GUIDE_NAME]: title, [GUIDE_GROUP]: section };
      // Title and marks stand after the spread so that they win over the table's own title.
      panes[id] = { ...panes[id], title, marks };
    }
  }
  return panes;
}
