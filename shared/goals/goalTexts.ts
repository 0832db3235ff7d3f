/*
 * Puts goals into words: a short rule, a full sentence, a title and the phrase for the chosen
 * accounts. `ruleText` and `sentence` both join `targetText`, which formats the target by goal
 * type, with `when`, which tells the time it holds for; `goalSummary` then adds the accounts.
 * Titles work differently: a default is derived from type, period and a day, and a goal whose
 * title equals its default counts as unnamed, so `goalTitle` can let it follow the current period.
 */
import { monthName, quarterName } from '../time/months';
import { formatCurrency, formatDay, formatNumber, formatR, plural } from '../values/format';
import { shownSign } from '../values/money';
import type { Goal, GoalPeriod, GoalType, PropGoalType } from './goals';

/**
 * These types pick only the fields a text needs, so callers can pass part of a goal, as
 * `propFigure` does.
 */
type Amount = Pick<Goal, 'unit'>;
type Target = Pick<Goal, 'type' | 'target' | 'unit'>;
type Term = Pick<Goal, 'period' | 'start' | 'end' | 'repeat'>;
type Named = Pick<Goal, 'title' | 'type' | 'period' | 'start' | 'repeat'>;

/** An amount in the goal's unit. */
export function goalMoney({ unit }: Amount, value: number): string {
  return unit === 'r' ? formatR(value) : formatCurrency(value);
}

/** With a plus sign for gains. */
export function signedMoney(goal: Amount, value: number): string {
  // The plus follows `shownSign`, not the raw value; without it the text is just what `goalMoney`
  // gives.
  return `${shownSign(value) > 0 ? '+' : ''}${goalMoney(goal, value)}`;
}

/** The target in words: "$1,000.00", "55%", "3 trades". */
export function targetText(goal: Target): string {
  const { type, target } = goal;
  const counted = (one: string) => plural(target, one);
  switch (type) {
    // Only these two types heed the goal's unit. The amounts that reach the default below are
    // formatted as currency whatever `unit` says.
    case 'profit':
    case 'maxLoss':
      return goalMoney(goal, target);
    case 'winRate':
    case 'checklist':
    case 'propReturn':
      return `${formatNumber(target)}%`;
    case 'streak':
      return counted('day');
    case 'trades':
      return counted('trade');
    case 'propBlown':
      return counted('account');
    case 'propPassed':
      return counted('evaluation');
    case 'propPayouts':
      return counted('payout');
    default:
      return formatCurrency(target);
  }
}

/** A prop figure, written as a target of its kind is. */
export function propFigure(type: PropGoalType, value: number): string {
  // `unit` is there to satisfy the type: no prop kind reaches the branch that reads it.
  return targetText({ type, target: value, unit: 'dollars' });
}

const EACH: Record<GoalPeriod, string> = {
  day: 'each day',
  week: 'each week',
  month: 'each month',
  quarter: 'each quarter',
  year: 'each year',
};
const PER: Record<GoalPeriod, string> = {
  day: 'per day',
  week: 'per week',
  month: 'per month',
  quarter: 'per quarter',
  year: 'per year',
};
/**
 * Unlike the two tables above, these need a date after them: "on 2 Mar 2026", "in the week from 2
 * Mar 2026".
 */
const ONE: Record<GoalPeriod, string> = {
  day: 'on',
  week: 'in the week from',
  month: 'in the month from',
  quarter: 'in the quarter from',
  year: 'in the year from',
};

/** When the goal holds; an amount is reached "per month", a rule kept "each month". */
function when({ period, start, end, repeat }: Term, profit = false): string {
  // A fixed end wins over `repeat`, the same order in which `goalRange` picks the days, so text
  // and measurement agree.
  if (end !== undefined) return `by ${formatDay(end)}`;
  if (!repeat) return `${ONE[period]} ${formatDay(start)}`;
  // `profit` stands for any amount or count gathered over the period, not just for goals of type
  // `profit`; prop payouts pass it too.
  return profit ? PER[period] : EACH[period];
}

/** The goal in a line. */
export function ruleText(goal: Target & Term): string {
  const target = targetText(goal);
  // Both forms are prepared, and each case uses the one that fits. They differ only for repeating
  // goals: with an end or a single period `per` and `each` are the same text.
  const per = when(goal, true);
  const each = when(goal);
  // There is no default, so under strict type checks a new goal type without a case here fails to
  // compile. `sentence` has the same shape and needs the same addition.
  switch (goal.type) {
    case 'profit':
    case 'propPayouts':
      return `${target} ${per}`;
    case 'winRate':
      return `Above ${target} winners ${each}`;
    case 'maxLoss':
      return `Lose under ${target} a day, ${each}`;
    case 'checklist':
      return `Complete on ${target} of trades ${each}`;
    case 'streak':
      return `Diary ${target} in a row, ${each}`;
    case 'trades':
      return `At most ${target} a day, ${each}`;
    case 'propExpense':
      return `Spend at most ${target} on fees ${per}`;
    case 'propReturn':
      return `${target} return on cost ${per}`;
    case 'propBlown':
      return `At most ${target} blown ${per}`;
    case 'propPassed':
      return `${target} passed ${per}`;
    case 'propPaid':
      return `${target} paid out ${per}`;
    case 'propNet':
      return `${target} payouts less fees ${per}`;
  }
}

/** The goal in a full sentence; `accounts` is the phrase of `accountsPhrase`. */
export function goalSummary(goal: Target & Term, accounts: string): string {
  // The comma and the full stop are added here, so neither `sentence` nor the accounts phrase may
  // bring its own.
  return `${sentence(goal)}, ${accounts}.`;
}

function sentence(goal: Target & Term): string {
  const target = targetText(goal);
  const per = when(goal, true);
  const each = when(goal);
  switch (goal.type) {
    case 'profit':
      return `Earn at least ${target} ${per}`;
    case 'winRate':
      return `Keep a win rate of at least ${target} ${each}`;
    case 'maxLoss':
      return `Lose no more than ${target} on any day, ${each}`;
    case 'checklist':
      return `Complete the checklist on at least ${target} of trades ${each}`;
    case 'streak':
      // Builds its own plural, since `targetText` would say "days" where the sentence needs
      // "trading days".
      return `Write a diary entry ${plural(goal.target, 'trading day')} in a row, ${each}`;
    case 'trades':
      return `Take at most ${target} a day, ${each}`;
    case 'propExpense':
      return `Spend no more than ${target} on evaluation and activation fees ${per}`;
    case 'propReturn':
      // With 400 in fees and 1,000 in payouts this is 600 ÷ 400, or 150%; getting back just the
      // fees is 0%.
      return `Get back at least ${target} more than the fees paid (payouts less fees ÷ fees) ${per}`;
    case 'propBlown':
      return `Blow no more than ${target} ${per}`;
    case 'propPassed':
      return `Pass at least ${target} ${per}`;
    case 'propPayouts':
      return `Take at least ${target} ${per}`;
    case 'propPaid':
      return `Be paid out at least ${target} ${per}`;
    case 'propNet':
      return `Make at least ${target} from payouts after fees ${per}`;
  }
}

/**
 * Profit is excluded because its title depends on the period and the date.
 */
const TITLES: Record<Exclude<GoalType, 'profit'>, string> = {
  winRate: 'Win rate',
  maxLoss: 'Max daily loss',
  checklist: 'Checklist adherence',
  streak: 'Journal streak',
  trades: 'Max trades a day',
  propExpense: 'Prop fees cap',
  propReturn: 'Return on cost',
  propBlown: 'Blown accounts cap',
  propPassed: 'Evaluations passed',
  propPayouts: 'Payouts',
  propPaid: 'Paid out',
  propNet: 'Prop profit',
};

/** The title of a goal that the trader left without one. */
export function defaultTitle(type: GoalType, period: GoalPeriod, start: string): string {
  // `start` may be any day of the period, not just its first: 5 August 2026 gives "Q3 2026 P&L".
  // `goalTitle` relies on this when it passes today.
  if (type !== 'profit') return TITLES[type];
  switch (period) {
    case 'day':
      return 'Daily P&L';
    case 'week':
      return 'Weekly P&L';
    case 'month':
      return `${monthName(start)} P&L`;
    case 'quarter':
      return `${quarterName(start)} P&L`;
    case 'year':
      return `${start.slice(0, 4)} P&L`;
  }
}

/** Whether the trader gave the goal its name. */
export function hasOwnTitle({ title, type, period, start }: Named): boolean {
  // Compares text only. A trader who types exactly the default has it treated as the default, and
  // rewording a default makes goals that carry the earlier wording count as named, so their titles
  // stop moving on.
  return title !== defaultTitle(type, period, start);
}

/** The goal's name today: one that the trader left to the program tells of the period that a repeating goal is in. */
export function goalTitle(goal: Named, today: string): string {
  const { title, type, period, start, repeat } = goal;
  // Up to and including the start day the stored title stands, so a goal for October isn't called
  // September before it begins. For titles without a date in them both branches give the same
  // text.
  return repeat && today > start && !hasOwnTitle(goal) ? defaultTitle(type, period, today) : title;
}

/** An account without trades has no display name; its own name stands in. */
type DisplayNames = (account: string) => string | undefined;

export function accountsLabel(selected: readonly string[], nameOf: DisplayNames): string {
  const [only] = selected;
  // An empty selection means every account, not none. The check also narrows `only` to a string
  // for the line below.
  if (only === undefined) return 'All accounts';
  return selected.length === 1 ? (nameOf(only) ?? only) : `${selected.length} accounts`;
}

/** The end of a summary: "across all accounts", "in Eval 7". */
export function accountsPhrase(selected: readonly string[], nameOf: DisplayNames): string {
  // Handled before the label is asked for, because "All accounts" with its capital wouldn't fit
  // inside a sentence.
  if (selected.length === 0) return 'across all accounts';
  const label = accountsLabel(selected, nameOf);
  return selected.length === 1 ? `in ${label}` : `across ${label}`;
}
