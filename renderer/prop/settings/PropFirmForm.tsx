/*
 * Shows the switch that makes an account a prop firm's and, while it has rules, the form for them.
 * Changes travel as functions from the current rules to new ones. Those to single numbers and
 * payouts go through `edit` straight to `save`. The switch, the firm fields, the stage and the
 * drawdown type go through `replace`, which asks first if recorded things would be lost, and then
 * `put`, which remembers what was replaced so that a later switch or refill can draw on it.
 */
import { useState } from 'react';
import type { Account } from '../../../shared/accounts/accounts';
import type { DrawdownMode, PropPhase } from '../../../shared/prop/propRules';
import { useLoaded } from '../../kit/background/useLoaded';
import { Segmented, type SegmentedOption } from '../../kit/choices/Segmented';
import { Switch } from '../../kit/choices/Switch';
import { Question } from '../../kit/dialogs/Question';
import { FormField } from '../../kit/fields/FormField';
import { SettingRow } from '../../kit/rows/SettingRow';
import { readKeptReports } from '../keptReports';
import gridStyles from '../rules/RuleGrid.module.css';
import { type EditRules, FirmFields } from './FirmFields';
import { feesEnteredOnPartner } from './feesEnteredOnPartner';
import { Payouts } from './Payouts';
import styles from './PropFirmForm.module.css';
import { RuleFields } from './RuleFields';
import { recordsLost } from './recordsLost';
import { ownPresetOf, presetOf, type Refilled, refill } from './refill';
import {
  type RuleEdit,
  type RunCommand,
  ruleEdit,
  ruleEdits,
  type SentRules,
  storedRules,
  switchRules,
} from './ruleEdits';
import { usePropPresets } from './usePropPresets';

const PHASES: readonly SegmentedOption<PropPhase>[] = [
  { value: 'evaluation', label: 'Evaluation' },
  { value: 'funded', label: 'Funded' },
];
/**
 * `value` goes into the rules, and the wording is this form's own: the preset fields have another
 * list for the same three modes.
 */
const MODES: readonly SegmentedOption<DrawdownMode>[] = [
  { value: 'eod', label: 'EOD', title: 'The threshold moves up once a day, from the closing balance' },
  {
    value: 'intraday',
    label: 'Intraday',
    title: "The threshold rises with open profit while a trade runs, and doesn't come back down",
  },
  { value: 'static', label: 'Static', title: 'The threshold stays at the starting balance less the drawdown' },
];

type PropFirmFormProps = { account: Account; accounts: readonly Account[]; run: RunCommand };

/** Makes an account a prop firm's and edits its rules; every change is saved at once. */
export function PropFirmForm({ account, accounts, run }: PropFirmFormProps) {
  const presets = usePropPresets();
  // Takes `accounts` as its dependency. While there is no value, the fee note gets an empty list
  // instead.
  const kept = useLoaded(readKeptReports, [accounts]);
  // What `ruleEdits` reports through this setter; null means that the account's stored rules are
  // shown.
  const [sent, setSent] = useState<SentRules | null>(null);
  const [failed, setFailed] = useState(false);
  // Made once for as long as the form is mounted, by the initializer function; a call in the
  // render itself would make another saver each time. The two setters stay the same between
  // renders, but `account` and `run` may not, which is why they are passed with each save.
  const [save] = useState(() => ruleEdits(setSent, setFailed));
  // The change that waits for an answer, with the text of what it would remove. Nothing is saved
  // while it waits, and cancelling simply drops it.
  const [asked, setAsked] = useState<{ edit: RuleEdit; lost: string } | null>(null);
  /** What the switch has replaced last. */
  const [replaced, setReplaced] = useState<SentRules | null>(null);
  // The rules before and after the last change that `put` made from rules to rules; `refillWith`
  // passes them to the next refill.
  const [refilled, setRefilled] = useState<Refilled | null>(null);

  // `sent` goes before the stored rules, so the form and the next edit build on the latest change
  // and not on the account as it was.
  const now = sent ?? storedRules(account);
  const { rules } = now;
  // For changes that need no question; it leaves `replaced` and `refilled` alone.
  const edit: EditRules = (change) => save(account, run, ruleEdit(change));
  const put = (next: RuleEdit) => {
    setAsked(null);
    // Runs the change just to see its outcome; `save` gets the function itself, not this result. A
    // change may thus run more than once and must have no side effects.
    const { rules: after } = next(now);
    // With rules on both sides it was a refill. Otherwise the account was switched: turning it off
    // keeps the old state here, and turning it on again passes that state to `switchRules`.
    if (rules && after) setRefilled({ from: rules, to: after });
    else setReplaced(now);
    save(account, run, next);
  };
  /** What the trader recorded of the account goes with its old rules only after a question. */
  const replace = (next: RuleEdit) => {
    // An account without rules has nothing to lose, so switching it on never asks. When it is
    // switched off, the rules compared with may be null.
    const lost = rules && recordsLost(rules, next(now).rules);
    if (lost) setAsked({ edit: next, lost });
    else put(next);
  };
  // Changes the given fields, such as { phase: 'funded' }, and lets `refill` work out the rest
  // from the presets and the last refill. It goes through `replace`, so this too may end in the
  // question.
  const refillWith = (fields: Parameters<typeof refill>[1]) =>
    replace(ruleEdit((old) => refill(old, fields, presets, refilled)));
  // These two decide which note stands above the rule fields, so that the trader knows where the
  // numbers came from.
  const preset = rules && presetOf(rules);
  const own = rules && ownPresetOf(rules, presets);

  return (
    <div className={styles.form}>
      <SettingRow
        label="Prop firm account"
        help="Track its drawdown, target and payout rules on Reports → Prop accounts."
        error={failed ? "That change couldn't be saved." : null}
      >
        <Switch
          label={`${account.displayName} is a prop firm account`}
          checked={rules !== null}
          onChange={() => replace(switchRules(replaced))}
        />
      </SettingRow>
      {rules && (
        <div className={gridStyles.grid}>
          <FirmFields
            rules={rules}
            presets={presets}
            onEdit={(change, withSize) => replace(ruleEdit(change, withSize))}
          />
          <FormField group label="Stage">
            {() => (
              <Segmented
                label="Stage"
                options={PHASES}
                value={rules.phase}
                // Choosing the chosen one again would forget what the last choice has replaced.
                onChange={(phase) => phase !== rules.phase && refillWith({ phase })}
              />
            )}
          </FormField>
          <FormField group label="Drawdown">
            {() => (
              <Segmented
                label="Drawdown type"
                options={MODES}
                value={rules.drawdownMode}
                onChange={(drawdownMode) => drawdownMode !== rules.drawdownMode && refillWith({ drawdownMode })}
              />
            )}
          </FormField>
          {asked && (
            <div className={gridStyles.wide}>
              <Question answer="Remove" onAnswer={() => put(asked.edit)} onCancel={() => setAsked(null)}>
                This removes what you recorded for {account.displayName}: {asked.lost}. Remove it?
              </Question>
            </div>
          )}
          {own && (
            <p className={`muted small ${gridStyles.wide}`}>
              Filled in from your preset “{own.name}” (Settings → Accounts & commissions → Prop firm presets). Change
              any number here; the preset stays as it is.
            </p>
          )}
          {preset && (
            <p className={`muted small ${gridStyles.wide}`}>
              Filled in with {preset.firm}'s published numbers. Firms change their rules often: check them at{' '}
              {preset.checkAt} and change any number here.
            </p>
          )}
          <RuleFields
            rules={rules}
            feesNote={feesEnteredOnPartner({ name: account.name, rules }, accounts, kept.value ?? [])}
            onChange={(changes) => edit((now) => ({ ...now, ...changes }))}
          />
          {rules.phase === 'funded' && (
            <Payouts payouts={rules.payouts} onChange={(payouts) => edit((now) => ({ ...now, payouts }))} />
          )}
        </div>
      )}
    </div>
  );
}
