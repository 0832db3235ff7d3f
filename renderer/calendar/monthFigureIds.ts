/** The figures beside the calendar, in their order. */
export const MONTH_FIGURE_IDS = [
  'trades',
  'winRate',
  'tradingDays',
  'dayWinRate',
  'bestDay',
  'worstDay',
  'averageDay',
  'maxDrawdown',
] as const;

export type MonthFigureId = (typeof MONTH_FIGURE_IDS)[number];
