/*
 * Holds the words by which the finder knows the parts of pages, and the two attributes that mark
 * such parts in the DOM. `findIndex.ts` turns the lists into entries: labels and section names
 * become the text of a result row, while keywords are searched but not shown. `flash.ts` later
 * looks for an element whose `data-find` equals the key of the entry, so the two sides must agree.
 * A figure has no key written here: it is derived from its label, so rewording a label can also
 * change which element is looked for.
 */
import type { PaneId } from '../../dashboard/paneIds';
import type { EdgeTab, ReportsTab } from '../../journal/pageTabs';

/** Marks of pages that the finder can light. A page writes the key into the element's `data-find`. */
export const FIND_ATTRIBUTE = 'data-find';

/** Marks the part of a dashboard box that holds the pane; the light follows the pane, not the whole box. */
export const BOX_BODY_ATTRIBUTE = 'data-box-body';

/** The figures of the dashboard under the names that it shows. */
export const DASHBOARD_FIGURES: readonly { label: string; section: string; keywords: string }[] = [
  { label: 'Net P&L', section: 'Net P&L', keywords: 'profit result total net r' },
  { label: 'Return', section: 'Net P&L', keywords: 'percent starting balance' },
  { label: 'Expectancy', section: 'Net P&L', keywords: 'average trade' },
  { label: 'Avg R per trade', section: 'Net P&L', keywords: 'average r' },
  { label: 'Win rate', section: 'Net P&L', keywords: 'winners breakeven' },
  { label: 'Profit factor', section: 'Trades', keywords: 'pf' },
  { label: 'Avg win / loss', section: 'Trades', keywords: 'average winner loser' },
  { label: 'Contracts', section: 'Trades', keywords: 'quantity size' },
  { label: 'Trades per day', section: 'Trades', keywords: 'count' },
  { label: 'Max drawdown', section: 'Risk profile', keywords: 'drawdown dd' },
  { label: 'Current drawdown', section: 'Risk profile', keywords: 'drawdown dd' },
  { label: 'Longest drawdown', section: 'Risk profile', keywords: 'drawdown duration days' },
  { label: 'Sortino', section: 'Risk profile', keywords: 'ratio' },
  { label: 'Calmar', section: 'Risk profile', keywords: 'ratio' },
  { label: 'Recovery', section: 'Risk profile', keywords: 'recovery factor ratio' },
  { label: 'Day win %', section: 'Best & worst day', keywords: 'winning days' },
  { label: 'Avg daily result', section: 'Best & worst day', keywords: 'average day' },
  { label: 'Avg hold', section: 'Best & worst day', keywords: 'duration time in trade' },
  { label: 'Starting balance', section: 'Balance', keywords: 'account balance base' },
  { label: 'Exit efficiency', section: 'Trade execution', keywords: 'mfe kept' },
  { label: 'Winning streak', section: 'Streaks & discipline', keywords: 'wins in a row consecutive' },
  { label: 'Losing streak', section: 'Streaks & discipline', keywords: 'losses in a row consecutive' },
  { label: 'Current streak', section: 'Streaks & discipline', keywords: 'in a row' },
  { label: 'Losing days in a row', section: 'Streaks & discipline', keywords: 'streak red days consecutive' },
  { label: 'Commissions', section: 'Streaks & discipline', keywords: 'fees costs' },
  { label: 'Commissions per day', section: 'Streaks & discipline', keywords: 'fees costs' },
];

/** What a place is found by. Its label may differ from its title there: nothing around it says the rest. */
type FindWords = { label: string; keywords?: string };

/**
 * The `Record` over `PaneId` makes the compiler ask for words as soon as a pane id is added. Each
 * property name becomes the key `pane:` plus the name, as in `pane:mfe`, which is both the entry's
 * id and its find key; `useFindJump` also knows a pane by that prefix when it words the notice for
 * one that isn't shown. The order here is the order of ties. For "drawdown", the pane Drawdown
 * scores 0 by its label, while Risk profile scores 3 because only its keywords hold the word.
 */
export const PANE_WORDS: Readonly<Record<PaneId, FindWords>> = {
  netPnl: { label: 'Net P&L', keywords: 'return expectancy win rate overview' },
  tradeVolume: { label: 'Trades & profit factor', keywords: 'trade count per day contracts overview' },
  riskProfile: { label: 'Risk profile', keywords: 'drawdown sharpe sortino calmar recovery overview' },
  dayExtremes: { label: 'Best & worst day', keywords: 'best day worst day win days overview' },
  balance: { label: 'Balance', keywords: 'cumulative p&l equity curve chart overview' },
  execution: { label: 'Trade execution', keywords: 'heat room exit efficiency mfe mae overview' },
  streaks: { label: 'Streaks & discipline', keywords: 'streak commissions overview' },
  calendar: { label: 'Calendar', keywords: 'month days weeks' },
  yearHeatmap: { label: 'Yearly P&L heatmap', keywords: 'year days' },
  yearly: { label: 'Yearly performance', keywords: 'months year' },
  daily: { label: 'Daily P&L', keywords: 'chart per day' },
  drawdown: { label: 'Drawdown', keywords: 'chart' },
  rolling: { label: 'Rolling average', keywords: 'chart' },
  winRate: { label: 'Win rate (rolling)', keywords: 'chart' },
  distribution: { label: 'P&L distribution', keywords: 'chart histogram' },
  hourWeekday: { label: 'Hour × weekday', keywords: 'heatmap time' },
  timeTable: { label: 'Time ranges', keywords: 'sessions hours table' },
  weekday: { label: 'P&L by weekday', keywords: 'chart day of week' },
  timeOfDay: { label: 'P&L by time of day', keywords: 'chart hour' },
  instrumentPnl: { label: 'Instrument P&L', keywords: 'symbol list futures' },
  mfe: { label: 'MFE vs P&L', keywords: 'chart excursion' },
  mae: { label: 'MAE vs P&L', keywords: 'chart excursion' },
  valueRanges: { label: 'Results by value', keywords: 'table values' },
  monteCarlo: { label: 'Monte Carlo simulation', keywords: 'chart risk of ruin' },
  notes: { label: 'Notes', keywords: 'dashboard notes text' },
};

/**
 * The order of these entries comes from `EDGE_TABS`, not from this record. They get no find key:
 * picking Simulator chooses that tab and opens the page, and nothing is lit. "Monte carlo" finds
 * it through its keywords, with score 3, below the pane whose label starts with those words.
 */
export const EDGE_TAB_WORDS: Readonly<Record<EdgeTab, FindWords>> = {
  insights: { label: 'Insights', keywords: 'what works' },
  simulator: { label: 'Simulator', keywords: 'monte carlo prop pass payout' },
};

/**
 * Keywords may be left out. The search then reads them as an empty text, so the monthly and weekly
 * tabs are found by their label and by "Reports", their `where` text. "Drawdown" reaches Prop
 * accounts through its keywords alone.
 */
export const REPORTS_TAB_WORDS: Readonly<Record<ReportsTab, FindWords>> = {
  monthly: { label: 'Monthly reports' },
  weekly: { label: 'Weekly reports' },
  prop: { label: 'Prop accounts', keywords: 'evaluation funded drawdown room payout' },
};

/**
 * Here the keys are written out in full, prefix included, and are used unchanged as id and find
 * key, so each must equal the `data-find` of its part on the Goals page. If no such element turns
 * up in time, the jump still opens the page but ends in the general notice that the part isn't
 * shown right now.
 */
export const GOALS_PARTS: readonly { key: string; label: string; keywords: string }[] = [
  { key: 'goals:hero', label: 'Chosen goal and pace chart', keywords: 'profit target pace remaining projected' },
  { key: 'goals:active', label: 'Active goals', keywords: 'goal cards win rate max loss checklist streak' },
  { key: 'goals:history', label: 'Goal history', keywords: 'past months bars' },
  { key: 'goals:days', label: 'Days at a glance', keywords: 'month quarter year green red days' },
  { key: 'goals:diary', label: 'Diary', keywords: 'notes session weekly' },
];
