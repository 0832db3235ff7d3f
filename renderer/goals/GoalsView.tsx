/*
 * Measures the goals and lays out the page around them: warnings, the featured goal beside the
 * list, history and a glance at the period. Two lists run side by side: `goals` is what is stored,
 * `places` also holds goals just deleted so that the layout doesn't jump. Edits from the dialog
 * and the list go through `change`, which passes them to `onChange` and shows a notice if that
 * fails. The view and the chosen goal are kept as preferences.
 */
import { Plus } from 'lucide-react';
import { useMemo, useState } from 'react';
import { goalProgress, needsWarning } from '../../shared/goals/goalProgress';
import type { GoalContext } from '../../shared/goals/goalStatus';
import { type Goal, MAX_GOALS } from '../../shared/goals/goals';
import type { StoredTrade } from '../../shared/trades/trade';
import { isText } from '../../shared/values/checks';
import { Button } from '../kit/buttons/Button';
import { Segmented } from '../kit/choices/Segmented';
import { Notice } from '../kit/messages/Notice';
import { useHeldList } from '../kit/order/useHeldList';
import { usePersistentState } from '../kit/preferences/preferences';
import { classNames } from '../kit/styles/classNames';
import { useTradesWindow } from '../trades/windows/useTradesWindow';
import { GoalDialog } from './dialog/GoalDialog';
import { FeaturedGoal } from './featured/FeaturedGoal';
import { GoalList } from './GoalList';
import styles from './GoalsPage.module.css';
import { GoalWarnings } from './GoalWarnings';
import { PeriodGlance } from './glance/PeriodGlance';
import { featuredGoal, type GoalView, isView, VIEWS, viewLabel } from './goalViews';
import { GoalHistory } from './history/GoalHistory';
import { repeats } from './progressTexts';

type GoalsViewProps = {
  goals: readonly Goal[];
  /**
   * Takes an edit of the list instead of a finished list, so the edit works on whatever list it is
   * handed. A rejected promise means that the change wasn't kept.
   */
  onChange: (edit: (goals: Goal[]) => Goal[]) => Promise<void>;
  /** Of the whole journal. */
  trades: readonly StoredTrade[];
  context: GoalContext;
  /** The trading day of this moment: a Sunday is for the next week's goals. */
  plannedFrom: string;
  /** The page's filter holds trades back, though not from the goals. */
  isFiltered: boolean;
};

export function GoalsView({ goals, onChange, trades, context, plannedFrom, isFiltered }: GoalsViewProps) {
  const { today } = context;
  const [view, setView] = usePersistentState<GoalView>('goals.view', 'month', isView);
  const [chosen, setChosen] = usePersistentState('goals.featured', '', isText);
  // Null while the dialog is closed, 'new' for an empty one, otherwise the goal being edited.
  const [editing, setEditing] = useState<Goal | 'new' | null>(null);
  const [failed, setFailed] = useState(false);
  // One window serves the featured goal, the history and the glance, which all open it through
  // `show`.
  const { show, tradesWindow } = useTradesWindow(trades);

  const { list: places, areaProps } = useHeldList(goals);
  // A place is deleted when its id is no longer among the stored goals. Going by id keeps an
  // edited goal, which is a new object, from looking deleted.
  const isDeleted = (goal: Goal) => !goals.some(({ id }) => id === goal.id);
  // Measured over the places, so a deleted goal's card keeps its figures until it goes. Kept
  // between renders because each goal is measured against the trades of the whole journal.
  const measured = useMemo(() => places.map((goal) => goalProgress(goal, trades, context)), [places, trades, context]);
  // Chosen among the stored goals only. The history and the glance go by this one, so they let go
  // of a deleted goal at once, while the panel beside the list may hold on to it.
  const featured = useMemo(() => featuredGoal(goals, chosen, view), [goals, chosen, view]);
  // The place of the last one stays free with that in the list.
  const beside = featured ?? featuredGoal(places, chosen, view);
  const shown = { trades, context, show };

  // An earlier failure is cleared first, so the notice tells of the latest change. The rejection
  // is caught here, and callers don't wait for the outcome.
  const change = (edit: (goals: Goal[]) => Goal[]) => {
    setFailed(false);
    onChange(edit).catch(() => setFailed(true));
  };
  // A goal with a known id is replaced where it stands, so editing doesn't change the order; one
  // with a new id goes to the end. The dialog closes without waiting for the change to be stored.
  const save = (goal: Goal) => {
    change((all) =>
      all.some(({ id }) => id === goal.id) ? all.map((one) => (one.id === goal.id ? goal : one)) : [...all, goal],
    );
    setEditing(null);
  };
  const add = () => setEditing('new');
  // Counts the stored goals and not the places, so a deletion makes room for the button in the
  // header right away.
  const isFull = goals.length >= MAX_GOALS;

  // The `key` on the featured goal gives another goal a fresh component, so no state is carried
  // over. The dialog gets `plannedFrom` as its day for a new goal, but the context's day for an
  // existing one.
  return (
    <>
      <header className={styles.head}>
        <div>
          <span className="muted small">
            Goals · {viewLabel(view, today)}
            {isFiltered && ' · The filter only applies to the diary'}
          </span>
          <h2>Goals</h2>
        </div>
        <Segmented label="Show" options={VIEWS} value={view} onChange={setView} />
        <Button
          kind="log"
          icon={Plus}
          disabled={isFull}
          title={isFull ? `There is room for ${MAX_GOALS} goals` : undefined}
          onClick={add}
        >
          Add goal
        </Button>
      </header>
      <GoalWarnings
        warnings={measured.filter((progress) => needsWarning(progress, today))}
        isDeleted={isDeleted}
        today={today}
      />
      <div className={classNames(styles.row, !beside && styles.single, !featured && styles.free)}>
        {beside && <FeaturedGoal key={beside.id} goal={beside} {...shown} />}
        <GoalList
          measured={measured}
          isDeleted={isDeleted}
          areaProps={areaProps}
          today={today}
          featured={beside}
          onFeature={({ id }) => setChosen(id)}
          onAdd={add}
          onEdit={setEditing}
          onDelete={({ id }) => {
            // The goal leaves the stored list here; its card stays, marked as deleted, for as long
            // as `places` holds it.
            change((all) => all.filter((goal) => goal.id !== id));
          }}
        />
      </div>
      <div className={classNames(styles.row, !(featured && repeats(featured)) && styles.single)}>
        {featured && repeats(featured) && <GoalHistory goal={featured} {...shown} />}
        <PeriodGlance view={view} goal={featured} {...shown} />
      </div>
      {tradesWindow}
      {editing && (
        <GoalDialog
          goal={editing === 'new' ? undefined : editing}
          today={editing === 'new' ? plannedFrom : today}
          trades={trades}
          context={context}
          onSave={save}
          onClose={() => setEditing(null)}
        />
      )}
      {failed && (
        <Notice ok={false} onClose={() => setFailed(false)}>
          The change to your goals couldn't be saved. They are as they were before.
        </Notice>
      )}
    </>
  );
}
