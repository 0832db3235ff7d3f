/*
 * Shows what a search for rules came to: the best variation with a row for each goal, then the
 * trade-offs with the goals they would miss. While another search runs, or once the goals or
 * trades have changed, the old result stays on view in a different style. The button passes the
 * best variation to the caller, which has to apply it.
 */
import type { GoalCheck } from '../../../shared/simulator/goals/checkGoals';
import { type EdgeGoal, GOAL_INFO } from '../../../shared/simulator/goals/edgeGoals';
import { GOAL_RUNS, SHOWN_RUNS } from '../../../shared/simulator/goals/findRules';
import { GOAL_HINT, SENSE_TEXT, statusText, valueText, variationText } from '../../../shared/simulator/goals/goalTexts';
import { MIN_GOAL_DAYS } from '../../../shared/simulator/goals/measure';
import type { GoalOptimization } from '../../../shared/simulator/goals/optimize';
import type { RuleVariation } from '../../../shared/simulator/goals/variationsAround';
import { formatNumber } from '../../../shared/values/format';
import { Button } from '../../kit/buttons/Button';
import { classNames } from '../../kit/styles/classNames';
import styles from './GoalsPart.module.css';

type BestRulesProps = {
  /**
   * Required, so the caller can render this only once a search has given a result.
   */
  found: GoalOptimization;
  /** Goals or trades have changed since. */
  isStale: boolean;
  /**
   * Hides the request to search again, as a search is already on, but keeps the style of an old
   * result.
   */
  isRunning: boolean;
  /**
   * Gets the best variation alone; those of the trade-offs are only shown as text.
   */
  onUse: (rules: RuleVariation) => void;
};

/** The rules that a search found, and how each goal fares under them. */
export function BestRules({ found, isStale, isRunning, onUse }: BestRulesProps) {
  const { best, infeasible, unverified, tradeOffs, tried } = found;
  // Rows and trade-offs are keyed by the kind of their goal, so a kind may come only once in each
  // list. A trade-off begins with "To meet" if its goal is met and with "Nearest to" otherwise,
  // and the figure achieved is added for a missed goal only.
  return (
    <>
      {isStale && !isRunning && (
        <p className="small warning">Goals or trades changed since: find the best rules again.</p>
      )}
      <div className={classNames(styles.found, (isStale || isRunning) && styles.old)}>
        {unverified.length > 0 && (
          <p className="small">
            Strict goals that couldn’t be measured, so they aren’t known to hold: {namesOf(unverified)}.
          </p>
        )}
        {infeasible && <p className="small">No rules met every strict goal. Below are the best of the rest.</p>}
        <h3>
          Best rules <span className="muted">({formatNumber(tried)} tried)</span>
        </h3>
        <p>{variationText(best.variation)}</p>
        <table className="figures-table">
          <thead>
            <tr>
              <th scope="col">Goal</th>
              <th scope="col">Wanted</th>
              <th scope="col">Simulated</th>
              <td />
            </tr>
          </thead>
          <tbody>
            {best.checks.map((check) => (
              <GoalRow key={check.goal.kind} check={check} />
            ))}
          </tbody>
        </table>
        {tradeOffs.map(({ goal: { kind }, status, achieved, candidate, gives }) => (
          <p key={kind} className="small muted">
            {status === 'met' ? 'To meet' : 'Nearest to'} <b>{GOAL_INFO[kind].label}</b>
            {status === 'missed' && ` (${valueText(kind, achieved)})`}: {variationText(candidate.variation)}
            {gives.length > 0 && `, but it would miss ${namesOf(gives.map((check) => check.goal))}`}.
          </p>
        ))}
        <Button onClick={() => onUse(best.variation)}>Use these rules in the simulator</Button>
        <p className="small muted">
          {GOAL_RUNS} runs per variation and {formatNumber(SHOWN_RUNS)} for those shown, each replaying your days at
          random; profit is the median at the end, days to the target the median over every run (where that profit
          reaches it), drawdowns (from the highest close, open losses included) what 9 runs in 10 stay within. A goal
          that can’t be measured is neither met nor missed; it needs at least {MIN_GOAL_DAYS} trading days with a risk.
          Picked from the same past trades it’s measured on, so expect somewhat less in future. Estimates, not promises.
        </p>
      </div>
    </>
  );
}

/**
 * The type demands an entry for every status, so adding one to GoalCheck fails to compile until it
 * has a tone here. Only met and missed goals stand out; the other two stay muted.
 */
const TONES: Record<GoalCheck['status'], string> = {
  met: 'gain',
  missed: 'fall',
  objective: 'muted',
  unmeasured: 'muted',
};

/**
 * Sets what a goal asks for beside what the simulation achieved, and lets the status choose both
 * the tone and the wording of the last cell.
 */
function GoalRow({ check }: { check: GoalCheck }) {
  const { goal, achieved, status } = check;
  const { label, sense } = GOAL_INFO[goal.kind];
  // A goal to minimize has no value to compare with, so its sense stands alone. For the others the
  // value follows, with the space between them included here.
  const wanted = sense === 'minimize' ? '' : ` ${valueText(goal.kind, goal.value)}`;
  return (
    <tr>
      <th scope="row" title={GOAL_HINT[goal.kind]}>
        {label}
        {goal.strict && <small> strict</small>}
      </th>
      <td>
        {SENSE_TEXT[sense]}
        {wanted}
      </td>
      <td>{valueText(goal.kind, achieved)}</td>
      <td className={TONES[status]}>{statusText(check)}</td>
    </tr>
  );
}

/**
 * Lists the labels in lower case, to be read within a sentence. An empty list gives an empty text,
 * so both callers look at the length first and leave their words out.
 */
function namesOf(goals: readonly EdgeGoal[]): string {
  return goals.map(({ kind }) => GOAL_INFO[kind].label.toLowerCase()).join(', ');
}
