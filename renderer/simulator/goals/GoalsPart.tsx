/*
 * Lets the trader rank goals and, on request, searches for the risk and day rules that meet them
 * best. The goals are kept in persistent preferences, while the trades come in as props and the
 * evaluation from the prop settings. A click gathers these into one request for useRuleSearch,
 * which answers from a worker, and the answer appears beside the list. The same inputs also form a
 * key, so an answer to earlier inputs is marked as stale instead of passing for a current one.
 * Nothing found is applied until the trader picks it, which calls onUseRules.
 */
import { useMemo } from 'react';
import { tradedDays } from '../../../shared/simulator/days/tradedDays';
import { daysToPass } from '../../../shared/simulator/goals/edgeGoals';
import { DEFAULT_GOAL_PREFS, GOAL_PREFS_KEY, isGoalPrefs } from '../../../shared/simulator/goals/goalPrefs';
import { flatPerTradingDay } from '../../../shared/simulator/goals/goalRecord';
import type { RuleVariation } from '../../../shared/simulator/goals/variationsAround';
import type { ValueFunction } from '../../../shared/stats/valueFunction';
import { initialRisk } from '../../../shared/trades/risk';
import type { StoredTrade } from '../../../shared/trades/trade';
import { leastRisk, usualRisk } from '../../../shared/trades/usualRisk';
import { formatCurrency, formatNumber } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { usePersistentState } from '../../kit/preferences/preferences';
import { classNames } from '../../kit/styles/classNames';
import box from '../Box.module.css';
import { EdgeSection } from '../EdgeSection';
import { usePropEvaluation } from '../prop/usePropSettings';
import { leftOutText } from '../results/runTexts';
import { AddGoal } from './AddGoal';
import { BestRules } from './BestRules';
import { GoalList } from './GoalList';
import styles from './GoalsPart.module.css';
import { useRuleSearch } from './useRuleSearch';

type GoalsPartProps = {
  /** What the group rules leave of the trades. */
  trades: readonly StoredTrade[];
  /** With the partial exit. */
  netOf: ValueFunction;
  /**
   * Goes into the search key, so that changing it makes an earlier result stale; the request
   * itself doesn't carry it.
   */
  start: number;
  onUseRules: (rules: RuleVariation) => void;
};

/** Finds the risk and the day rules that meet the most of the trader's goals. */
export function GoalsPart({ trades, netOf, start, onUseRules }: GoalsPartProps) {
  const [{ goals }, setPrefs] = usePersistentState(GOAL_PREFS_KEY, DEFAULT_GOAL_PREFS, isGoalPrefs);
  // Builds on the preferences as they are at that moment and replaces the goals alone, so whatever
  // else is stored with them is kept.
  const setGoals = (next: typeof goals) => setPrefs((now) => ({ ...now, goals: next }));
  const evaluation = usePropEvaluation();
  // Null means that there is no risk to size by: the button is then disabled, the hint about stops
  // shows, and the amount is left out of the explanation.
  const risk = useMemo(() => usualRisk(trades), [trades]);
  // The test is for a falsy risk, so a trade with a risk of 0 is counted as well as one with none.
  // The count is only for the text on trades left out and is shown when at least one other trade
  // gave a usual risk.
  const withoutRisk = useMemo(() => trades.filter((trade) => !initialRisk(trade)).length, [trades]);
  // A string compares by content, so goals or an evaluation rebuilt with the same content leave
  // the key as it was, where comparing objects would make the result stale. The trades enter by
  // their count and usual risk, which keeps the key short.
  const search = useRuleSearch(JSON.stringify({ goals, start, evaluation, count: trades.length, usualRisk: risk }));

  // The traded days and the least risk are worked out here, on the click, and not on each render.
  // With no least risk, 0 is sent, which sets no lower bound above zero.
  const find = () => {
    // The button is already disabled in this case; the check also narrows risk to a number, which
    // the request needs.
    if (risk === null) return;
    search.start({
      goals,
      traded: tradedDays(trades, netOf),
      usualRisk: risk,
      leastRisk: leastRisk(trades) ?? 0,
      flatPerTradingDay: flatPerTradingDay(trades),
      evaluation,
    });
  };

  return (
    <EdgeSection
      id="sim-goals"
      title="Goals"
      note="Rank your goals; find the risk and daily rules that meet the most of them, in that order."
    >
      <div className={classNames('card', box.box, styles.halves)} data-guide="Goals">
        <div>
          <GoalList goals={goals} onChange={setGoals} />
          <div className={styles.actions}>
            <AddGoal goals={goals} onAdd={(goal) => setGoals([...goals, goal])} />
            <Button
              busy={search.isRunning}
              disabled={goals.length === 0 || risk === null}
              title={goals.length === 0 ? 'Add a goal first' : undefined}
              onClick={find}
            >
              {search.isRunning ? 'Working…' : 'Find the best rules'}
            </Button>
            {risk === null && <span className="small muted">Needs trades with a stop (a risk) to size by.</span>}
          </div>
          <p className="small muted">
            Higher goals come first. A target means at least (profit goes on past it), a limit at most; blank values
            aren’t checked. Strict goals are never traded away. It tries risks from ¼ to 2 × your usual{' '}
            {risk !== null && `${formatCurrency(risk)} `}(none too small for one contract) and the trades-a-day limit,
            daily loss limit and profit stop; your Focus / Avoid groups and partials stay as set.
            {risk !== null && withoutRisk > 0 && ` ${leftOutText(withoutRisk)}`}
            {evaluation &&
              ` Pass probability uses the prop firm’s evaluation rules (Rules → Prop firm), with at most ${formatNumber(daysToPass(goals, evaluation.days))} trading days to pass.`}
          </p>
        </div>
        <div>
          {search.found && (
            <BestRules found={search.found} isStale={search.isStale} isRunning={search.isRunning} onUse={onUseRules} />
          )}
          {!search.found && (
            <p className={box.empty}>
              {search.failed && 'The search could not be run.'}
              {search.found === null && 'No trades with a risk to try.'}
              {search.found === undefined && !search.failed && 'The rules that meet them best will show here.'}
            </p>
          )}
        </div>
      </div>
    </EdgeSection>
  );
}
