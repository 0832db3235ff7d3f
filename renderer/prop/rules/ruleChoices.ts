/*
 * Holds the options and help texts for the rule fields, as constants without logic. The `value` of
 * an option is what a choice hands back and what the rules are compared with; `label` and `title`
 * are wording.
 */
import type { DrawdownMode } from '../../../shared/prop/propRules';
import type { SegmentedOption } from '../../kit/choices/Segmented';

export const MODES: readonly SegmentedOption<DrawdownMode>[] = [
  { value: 'eod', label: 'End of day', title: 'The threshold trails the closing balance' },
  { value: 'intraday', label: 'Intraday', title: 'The threshold trails the highest balance, open profit included' },
  { value: 'static', label: 'Static', title: 'The threshold stays at the starting balance less the drawdown' },
];

/**
 * DailyLimitChoice translates these two values to and from a boolean, so a renamed value has to
 * change there too.
 */
export const AT_DAILY_LIMIT: readonly SegmentedOption<'stop' | 'fail'>[] = [
  { value: 'stop', label: 'Stop for the day', title: 'The trader stops for the day; the account goes on' },
  {
    value: 'fail',
    label: 'Fails the account',
    title: 'Losing the daily limit (open losses included) fails the account',
  },
];

export const CONSISTENCY_HELP = '0 or empty: no consistency rule.';
export const SPLIT_HELP = 'Your share of each payout. Empty: all of it.';
/**
 * For example, with a starting balance of 50,000 and a buffer of 100 the threshold stops trailing
 * at 50,100.
 */
export const BUFFER_HELP =
  'The drawdown stops trailing once its threshold has risen to the starting balance plus this. Empty: it keeps trailing.';
