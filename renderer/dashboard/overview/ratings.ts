import type { DashboardStats } from '../../../shared/stats/dashboardStats';
import { MIN_OBSERVATIONS, type RatioIssue } from '../../../shared/stats/ratios';

export type Rating = 'poor' | 'fair' | 'good';

export const RATINGS: Readonly<Record<Rating, string>> = { poor: 'Poor', fair: 'Fair', good: 'Good' };

const THRESHOLDS = {
  sharpe: { fair: 0.5, good: 1.5 },
  sortino: { fair: 1, good: 2 },
  calmar: { fair: 0.5, good: 2 },
  recovery: { fair: 1, good: 3 },
} as const;

/** In fewer days with trades any result can come about by chance. */
const MIN_DAYS = 60;

/** What the ratios come from. */
type RatioBasis = { trades: number; withRisk: number; days: number };

/** A ratio's rating, where it deserves one, and what to know of it. */
export type RatedRatio = { rating: Rating | null; scale: string };

export function rateRatio(
  ratio: keyof typeof THRESHOLDS,
  value: number | null,
  { trades, withRisk, days }: RatioBasis,
): RatedRatio {
  if (days < MIN_DAYS) return { rating: null, scale: `Rated once there are ${MIN_DAYS} days with trades.` };
  // These two come from the trades with an R alone, which may have gone quite differently.
  const isOfR = ratio === 'sharpe' || ratio === 'sortino';
  if (isOfR && 10 * (trades - withRisk) > trades) {
    return { rating: null, scale: 'Not rated: more than a tenth of the trades have no R.' };
  }
  const { fair, good } = THRESHOLDS[ratio];
  const scale = `Good from ${good}.`;
  if (value === null) return { rating: null, scale };
  if (value >= good) return { rating: 'good', scale };
  return { rating: value >= fair ? 'fair' : 'poor', scale };
}

export const RATIO_ISSUE_TEXT: Readonly<Record<RatioIssue, string>> = {
  noRisk: 'Needs trades with a stop (an R).',
  fewDays: `Needs at least ${MIN_OBSERVATIONS} days from the first to the last trade.`,
  noVariation: 'Every day had the same R, so there is no spread to divide by.',
  noLosses: 'No losing days, so there is no downside to divide by.',
};

const MEANING = {
  sharpe: 'Return per unit of risk: average daily R ÷ its ups and downs, yearly.',
  sortino: 'Return per unit of downside: average daily R ÷ its losing days, yearly.',
};

/** What the ratio says, and why there is none. */
export function ratioHint(ratio: 'sharpe' | 'sortino', figures: DashboardStats): string {
  const issue = ratio === 'sharpe' ? figures.sharpeIssue : figures.sortinoIssue;
  return issue ? `${MEANING[ratio]} ${RATIO_ISSUE_TEXT[issue]}` : MEANING[ratio];
}
