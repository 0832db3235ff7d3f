/*
 * The form that makes or edits a goal. What is typed lives in a draft, and on each render a goal
 * is built from it for the summary and the name's placeholder, and a problem is looked for.
 * Choices that bear on when the goal should start go through `choose`, which lets `withChoice`
 * propose a start; the rest go through `set`. The goal is handed to `onSave` only when there is no
 * problem, and closing is left to the owner.
 */
import { X } from 'lucide-react';
import { useMemo, useState } from 'react';
import { PERIOD_OPTIONS, TARGET_HINT, TARGET_LABEL } from '../../../shared/goals/goalKinds';
import { goalProgress } from '../../../shared/goals/goalProgress';
import type { GoalContext } from '../../../shared/goals/goalStatus';
import { type Goal, isDailyRule, isMoneyGoal, isWholeGoal } from '../../../shared/goals/goals';
import { goalProblem } from '../../../shared/goals/goalTarget';
import { accountsLabel, accountsPhrase, goalSummary, goalTitle } from '../../../shared/goals/goalTexts';
import { entryDay } from '../../../shared/time/tradingDay';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useAccountChoices } from '../../journal/accountChoices';
import { TickList } from '../../journal/filter/TickList';
import { Button, buttonClass } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { Segmented, type SegmentedOption } from '../../kit/choices/Segmented';
import { TickLine } from '../../kit/choices/TickLine';
import { Dialog } from '../../kit/dialogs/Dialog';
import { DateField } from '../../kit/fields/DateField';
import { FormField } from '../../kit/fields/FormField';
import { FormFields } from '../../kit/fields/FormFields';
import { startHere } from '../../kit/focus/startHere';
import { Dropdown } from '../../kit/menus/Dropdown';
import { newId } from '../../kit/newId';
import styles from './GoalDialog.module.css';
import { draftOf, type GoalChoice, type GoalDraft, goalOf, withChoice } from './goalDraft';
import { KindChoices } from './KindChoices';

type GoalDialogProps = {
  /** The goal to edit; without it a new one is made. */
  goal?: Goal;
  /**
   * The day on which a proposed start is based. It can differ from the context's own day, as for a
   * new goal planned ahead.
   */
  today: string;
  /** Of the whole journal. */
  trades: readonly StoredTrade[];
  context: GoalContext;
  /**
   * Gets the whole goal, with the edited goal's id or a new one, so the receiver can tell a
   * replacement from an addition.
   */
  onSave: (goal: Goal) => void;
  onClose: () => void;
};

/**
 * Offered only for goals about money; the others show a fixed suffix after the target.
 */
const UNITS: readonly SegmentedOption<Goal['unit']>[] = [
  { value: 'dollars', label: '$', title: 'Dollars' },
  { value: 'r', label: 'R', title: 'R (trades with a risk)' },
];

export function GoalDialog({ goal: edited, today, trades, context, onSave, onClose }: GoalDialogProps) {
  const choices = useAccountChoices();
  // Made once, in a function, so that renders don't draw new ids and the goal keeps one id for as
  // long as the dialog is open.
  const [id] = useState(() => edited?.id ?? newId());
  // The edited goal is read on the first render only. A later change of the prop doesn't reach the
  // draft, so another goal needs a newly mounted dialog.
  const [draft, setDraft] = useState(() => draftOf(edited, today));
  // The draft as it was at the start. `hasWork` compares by identity, so a letter typed and erased
  // again still counts as work.
  const [opened] = useState(draft);
  // For the name, the start and the warning, which don't call for a new start. Both this and
  // `choose` build on the draft of this render, so two calls in one event would lose the first.
  const set = (changes: Partial<GoalDraft>) => setDraft({ ...draft, ...changes });
  // Kept between renders, since a rule may be tested on each choice and a keystroke in the target
  // is a choice too.
  const todays = useMemo(() => trades.filter((trade) => entryDay(trade) === today), [trades, today]);
  // Tells whether the trades already entered today break a rule. `today` replaces the context's
  // day so that the rule is measured on the same day as the trades picked above. `withChoice` uses
  // the answer to start such a limit a day later, on March 13 instead of March 12.
  const isBroken = (rule: Goal) => goalProgress(rule, todays, { ...context, today }).status === 'broken';
  const by = { today, weekStart: context.weekStart, edited, isBroken };
  // For type, target, unit, period, accounts and repeat. `edited` goes along in `by`, so a
  // proposal can be weighed against the goal as it was stored.
  const choose = (choice: GoalChoice) => setDraft(withChoice(draft, choice, by));

  const { type, period, start, accounts } = draft;
  // Undefined for an account that is no longer among the choices; the tick list then shows the
  // stored name itself.
  const nameOf = (account: string) => choices.find(({ name }) => name === account)?.displayName;
  // Built even while the draft is incomplete, because the summary and the suggested name need it.
  // It must not be passed on before `problem` is null.
  const goal = goalOf(draft, id, edited);
  // Null means that the draft can be saved. It drives the message, the disabled button and the
  // check on submit, so these can't disagree.
  const problem = goalProblem(draft);
  const { placeholder, suffix } = TARGET_HINT[type];
  const periodName = isDailyRule(type) ? 'Checked over' : 'Period';

  // The target is marked invalid by testing the draft with today as its start, so a bad start date
  // alone doesn't mark the target. Picking a start also sets `startChosen`, after which a change
  // of period leaves it alone: March 5 stays when the period becomes a year. Only a new goal puts
  // `startHere` on the target field.
  return (
    <Dialog
      title={edited ? 'Edit goal' : 'Add goal'}
      className={styles.dialog}
      onClose={onClose}
      hasWork={draft !== opened}
      onSubmit={() => {
        // Checked here as well as on the button, so that a goal with a problem isn't saved however
        // the form is submitted.
        if (problem === null) onSave(goal);
      }}
      answers={
        <>
          <div className={styles.summary}>
            <p className="muted">
              Summary:{' '}
              {goal.target > 0 ? (
                <b>{goalSummary(goal, accountsPhrase(accounts, nameOf))}</b>
              ) : (
                'enter a target to see what the goal asks.'
              )}
            </p>
            {problem && (
              <p role="alert" className="error">
                {problem}
              </p>
            )}
          </div>
          <Button onClick={onClose}>Cancel</Button>
          <Button kind="primary" type="submit" disabled={problem !== null}>
            {edited ? 'Save goal' : 'Create goal'}
          </Button>
        </>
      }
    >
      <p className="muted">Goals · {edited ? 'Edit' : 'New'}</p>
      <IconButton icon={X} label="Close" title="Close (Esc)" className={styles.close} onClick={onClose} />
      <FormFields>
        <FormField label="Goal type" group>
          {() => <KindChoices value={type} onChange={(chosen) => choose({ type: chosen })} />}
        </FormField>
        <FormField label="Name" span={7}>
          {(marks) => (
            <input
              {...marks}
              type="text"
              maxLength={80}
              placeholder={goalTitle(goal, today)}
              value={draft.title}
              onChange={({ target }) => set({ title: target.value })}
            />
          )}
        </FormField>
        <FormField label={TARGET_LABEL[type]} span={5}>
          {(marks) => (
            <div className={styles.target}>
              <input
                {...marks}
                ref={edited ? undefined : startHere}
                type="text"
                inputMode={isWholeGoal(type) ? 'numeric' : 'decimal'}
                autoComplete="off"
                placeholder={placeholder}
                aria-invalid={goalProblem({ ...draft, start: today }) ? true : undefined}
                value={draft.target}
                onChange={({ target }) => choose({ target: target.value })}
              />
              {isMoneyGoal(type) ? (
                <Segmented label="Unit" options={UNITS} value={draft.unit} onChange={(unit) => choose({ unit })} />
              ) : (
                <span className="muted">{suffix}</span>
              )}
            </div>
          )}
        </FormField>
        <FormField label={periodName} group>
          {() => (
            <Segmented
              label="Period"
              options={PERIOD_OPTIONS}
              value={period}
              onChange={(chosen) => choose({ period: chosen })}
            />
          )}
        </FormField>
        <FormField label="Applies to" span={7} group>
          {() => (
            <Dropdown
              label={accountsLabel(accounts, nameOf)}
              name={`Applies to ${accountsLabel(accounts, nameOf)}`}
              buttonClassName={buttonClass('plain', styles.accounts)}
            >
              {() => (
                <TickList
                  allLabel="All accounts"
                  options={choices.map(({ name }) => name)}
                  textOf={(account) => nameOf(account) ?? account}
                  selected={accounts}
                  onChange={(chosen) => choose({ accounts: chosen })}
                />
              )}
            </Dropdown>
          )}
        </FormField>
        <FormField label="Starts" span={5}>
          {(marks) => <DateField {...marks} value={start} onChange={(day) => set({ start: day, startChosen: true })} />}
        </FormField>
      </FormFields>
      <div className={styles.ticks}>
        <TickLine checked={draft.warn} onChange={(warn) => set({ warn })}>
          Warn me when I fall behind pace
        </TickLine>
        <TickLine checked={draft.repeat} onChange={(repeat) => choose({ repeat })}>
          Repeat every period
        </TickLine>
      </div>
    </Dialog>
  );
}
