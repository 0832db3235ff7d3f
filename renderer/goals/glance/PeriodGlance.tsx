/*
 * Shows the running month, quarter or year as coloured cells, together with the count of green
 * ones and the best and worst. Trades are summed by day from the period's start to today, and for
 * a year those days are summed again by month. The cells and the facts read the same map, so they
 * agree. A click on a cell passes show the groups of trades in order of time and the index of the
 * clicked one.
 */
import { useMemo } from 'react';
import { periodOf } from '../../../shared/goals/goalPeriods';
import type { Goal } from '../../../shared/goals/goals';
import { accountsLabel, signedMoney } from '../../../shared/goals/goalTexts';
import { goalTrades } from '../../../shared/goals/goalTrades';
import { shiftMonth } from '../../../shared/time/months';
import { entryDay } from '../../../shared/time/tradingDay';
import { group } from '../../../shared/trades/tradeGroup';
import { formatDay } from '../../../shared/values/format';
import { groupBy } from '../../../shared/values/groupBy';
import { shownSign } from '../../../shared/values/money';
import { useAccountChoices } from '../../journal/accountChoices';
import { monthLabel } from '../../journal/dateLabels';
import { classNames } from '../../kit/styles/classNames';
import { type GoalView, viewLabel } from '../goalViews';
import { openDays } from '../openDays';
import type { ShownGoalProps } from '../shownGoal';
import { DayGrid } from './DayGrid';
import { MonthGrid } from './MonthGrid';
import styles from './PeriodGlance.module.css';
import { dayResults, type Extreme, extremesOf, monthResults } from './periodResults';

/**
 * The goal may be missing here, so it is taken out of the shared props and declared again with
 * undefined.
 */
type PeriodGlanceProps = Omit<ShownGoalProps, 'goal'> & { view: GoalView; goal: Goal | undefined };

/** Counts what a page without a goal in full shows: the net P&L of every account. */
const ALL_DOLLARS: Pick<Goal, 'unit' | 'accounts'> = { unit: 'dollars', accounts: [] };
const MONTHS_SHOWN: Record<GoalView, number> = { month: 1, quarter: 3, year: 12 };

/** The running month, quarter or year in coloured days or months. */
export function PeriodGlance({ view, goal: featured, trades, context, show }: PeriodGlanceProps) {
  // The fallback is a constant outside the component, so it stays the same object between renders;
  // a new literal here would make the memo of days run on every render.
  const goal = featured ?? ALL_DOLLARS;
  const { today, weekStart, rMode } = context;
  const { from } = periodOf(view, today, weekStart);
  const isYear = view === 'year';
  // Ends at today, not at the period's end, so later days get no entry and their cells stay
  // disabled.
  const days = useMemo(() => dayResults(goal, trades, from, today, rMode), [goal, trades, from, today, rMode]);
  // Keys are YYYY-MM for a year and YYYY-MM-DD otherwise. What reads them below, such as nameOf
  // and openMonth, has to follow the same isYear.
  const results = useMemo(() => (isYear ? monthResults(days) : days), [isYear, days]);
  // Both are measured against 0, so a period with losses alone has no best and one with gains
  // alone has no worst.
  const { best, worst } = extremesOf(results);
  // Compared below with results.size, which counts flat and losing entries too: results of 50, 0
  // and -20 give 1 / 3.
  const green = [...results.values()].filter((result) => shownSign(result) > 0).length;
  // All months of the period, including those still to come: a quarter from 2026-04-01 gives
  // April, May and June.
  const months = Array.from({ length: MONTHS_SHOWN[view] }, (_, place) => shiftMonth(from, place));

  const [one, unit] = isYear ? ['month', 'months'] : ['day', 'days'];
  const title = `${viewLabel(view, from)} ${unit}`;
  const nameOf = isYear ? monthLabel : formatDay;
  const signed = (result: number) => signedMoney(goal, result);
  // Undefined passes through, which lets the markup fall back to a dash.
  const extreme = (found: Extreme | undefined) => found && `${signed(found.result)} · ${nameOf(found.key)}`;

  const openMonth = (month: string) => {
    // Cutting the entry day to YYYY-MM gives the same keys as monthResults, so each month's trades
    // can be found by the keys of results.
    const byMonth = groupBy(goalTrades(goal, trades, from, periodOf(view, today).to), (trade) =>
      entryDay(trade).slice(0, 7),
    );
    // YYYY-MM sorts in time order as text, whatever order the map was filled in. The copy leaves
    // the map itself untouched.
    const keys = [...results.keys()].sort();
    const groups = keys.map((key) => group(monthLabel(key), byMonth.get(key) ?? []));
    // The index refers to the sorted keys, in step with groups. MonthGrid enables only months that
    // have a result, so the clicked one is among them.
    show('Month', 'month', groups, keys.indexOf(month));
  };

  return (
    <section aria-label={title} data-find="goals:days" className={classNames('card pane', styles.glance)}>
      <header>
        <h2>{title}</h2>
        <AccountsNote accounts={goal.accounts} />
      </header>
      <div className={styles.body}>
        {isYear ? (
          <MonthGrid months={months} results={results} goal={goal} today={today} onOpen={openMonth} />
        ) : (
          <div className={styles.months}>
            {months.map((month) => (
              <DayGrid
                key={month}
                month={month}
                small={view === 'quarter'}
                weekStart={weekStart}
                results={results}
                textOf={signed}
                today={today}
                onOpen={(day) => openDays(show, goal, trades, [...results.keys()].sort(), day)}
              />
            ))}
          </div>
        )}
        <dl className="facts">
          <div>
            <dt>Green {unit}</dt>
            <dd>
              {green} / {results.size}
            </dd>
          </div>
          <div>
            <dt>Best {one}</dt>
            <dd className={best ? 'gain' : 'none'}>{extreme(best) ?? '—'}</dd>
          </div>
          <div>
            <dt>Worst {one}</dt>
            <dd className={worst ? 'fall' : 'none'}>{extreme(worst) ?? '—'}</dd>
          </div>
        </dl>
      </div>
    </section>
  );
}

/** Which accounts the results come from, when not from all. */
function AccountsNote({ accounts }: { accounts: readonly string[] }) {
  // Has to run before the early return, as React needs the same hooks in the same order on each
  // render.
  const choices = useAccountChoices();
  if (accounts.length === 0) return null;
  // Undefined for an account that is no longer among the choices.
  const nameOf = (account: string) => choices.find(({ name }) => name === account)?.displayName;
  return <span className="muted small">{accountsLabel(accounts, nameOf)}</span>;
}
