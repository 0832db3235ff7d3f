/*
 * Puts goals, their figures, their checks and the day rules into words. A figure's text follows
 * the unit that `GOAL_INFO` gives its kind, but missing and infinite figures are caught before the
 * unit is looked at.
 */
import { formatCurrency, formatRatio, plural, tradeCount } from '../../values/format';
import type { GoalCheck } from './checkGoals';
import { GOAL_INFO, type GoalKind, type GoalSense } from './edgeGoals';
import type { RuleVariation } from './variationsAround';

export const SENSE_TEXT: Record<GoalSense, string> = { target: 'at least', limit: 'at most', minimize: 'lowest' };

export const GOAL_HINT: Partial<Record<GoalKind, string>> = {
  sharpe:
    'Median over the runs of: annualised average daily R ÷ the standard deviation of daily R (× √261 days a year). Your flat weekdays count as 0R; risk-free rate 0.',
  sortino:
    'Like Sharpe, but ÷ the downside deviation of daily R: only losing days count as risk (target 0R). Median over the runs.',
  rewardRisk:
    'Realized: average winning trade ÷ average losing trade under the rules. Not the planned R at your target.',
  recoveryFactor: 'Median over the runs of: net ÷ largest fall at the close (from the highest close).',
};

const INFINITE_TEXT: Partial<Record<GoalKind, string>> = {
  maxTradingDays: 'more than the period',
  sortino: 'no losing days',
  rewardRisk: 'no losing trades',
  recoveryFactor: 'no drawdown',
};

export function valueText(kind: GoalKind, value: number | null | undefined): string {
  if (value === null || value === undefined) return '—';
  // Infinity is a real result here, such as a median run that doesn't reach the target, so it gets
  // words of its own instead of "Infinity days".
  if (!Number.isFinite(value)) return INFINITE_TEXT[kind] ?? 'unbounded';
  switch (GOAL_INFO[kind].unit) {
    case 'ratio':
      return formatRatio(value);
    case 'days':
      return plural(value, 'day');
    case 'percent':
      return `${value}%`;
    // Takes in 'none' as well as 'dollars': the one kind without a unit, `minimizeDrawdown`, is
    // still measured in money.
    default:
      return formatCurrency(value);
  }
}

export function variationText({ risk, rules }: RuleVariation): string {
  const { maxTrades, lossLimit, profitStop } = rules;
  // A null rule is written out as absent, so the text has four parts for any variation.
  return [
    `Risk ${formatCurrency(risk)} a trade`,
    maxTrades === null ? 'no trades-a-day limit' : `at most ${tradeCount(maxTrades)} a day`,
    lossLimit === null ? 'no daily loss limit' : `stop the day at −${formatCurrency(lossLimit)}`,
    profitStop === null ? 'no profit stop' : `stop the day at +${formatCurrency(profitStop)}`,
  ].join(' · ');
}

const STATUS_TEXT = { met: 'Met', missed: 'Missed', objective: 'Optimized' };

export function statusText({ status, note }: GoalCheck): string {
  // `checkGoals` gives a note with every unmeasured goal; the other three statuses are looked up,
  // and an objective reads as 'Optimized'.
  return status === 'unmeasured' ? `Not checked: ${note}` : STATUS_TEXT[status];
}
