/*
 * Draws the form for a preset's rules in two groups, one for the evaluation and one for the funded
 * account. The component keeps no copy of the rules: a field shows its value from `rules`, and an
 * edit goes through `set`, which hands a complete new record to `onChange`. The drawdown type and
 * the daily limits also decide which other fields are shown. Whether a group is folded is the one
 * thing stored here, in a persistent state that both groups share.
 */
import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import type { PresetRules } from '../../../shared/prop/propPresets';
import { isRecord } from '../../../shared/values/checks';
import { Segmented } from '../../kit/choices/Segmented';
import { FormField } from '../../kit/fields/FormField';
import { usePersistentState } from '../../kit/preferences/preferences';
import { ContractScalingList } from './ContractScalingList';
import { DailyLimitChoice } from './DailyLimitChoice';
import { PayoutCapsList } from './PayoutCapsList';
import styles from './PropRulesFields.module.css';
import gridStyles from './RuleGrid.module.css';
import { RuleNumber } from './RuleNumber';
import { BUFFER_HELP, CONSISTENCY_HELP, MODES, SPLIT_HELP } from './ruleChoices';

/**
 * The parent owns the record: until it passes the new `rules` back, the fields go on getting the
 * old values.
 */
type PropRulesFieldsProps = {
  rules: PresetRules;
  /** Gets the whole record with the change in it. */
  onChange: (rules: PresetRules) => void;
  /** The two groups fold, alike wherever they stand. */
  foldable?: boolean;
};

/** The rules of a firm's evaluation and of the funded account after it. */
export function PropRulesFields({ rules, onChange, foldable = false }: PropRulesFieldsProps) {
  // Starts from the `rules` of this render, so changes that belong together have to go in one
  // call. The fields adapt their entry before calling it: size, drawdown and profit target skip
  // null and 0, a fee turns null into 0, and a profit split of 120 becomes 100 while null stays
  // null.
  const set = (changes: Partial<PresetRules>) => onChange({ ...rules, ...changes });
  // One limit serves both phases: it is edited under Evaluation and is the starting number of
  // contracts for the scaling lists of both groups.
  const { maxContracts } = rules;
  // One phase with a limit is enough, as the choice of what happens there covers both. The test is
  // against null because 0 can be entered as a limit: with 0 and null the choice is still shown.
  const hasDailyLimit = rules.dailyLossLimit !== null || rules.fundedDailyLossLimit !== null;

  // Both candidates are components declared at module level, so `Group` is the same type from one
  // render to the next. A component made in here would be a new type each time, and React would
  // mount the fields anew, losing the focus while someone types.
  const Group = foldable ? FoldedGroup : OpenGroup;
  return (
    <>
      <Group id="evaluation" title="Evaluation">
        <RuleNumber
          money
          aboveZero
          label="Account size"
          value={rules.size}
          onChange={(size) => size && set({ size })}
        />
        <RuleNumber
          money
          aboveZero
          label={rules.drawdownMode === 'static' ? 'Max drawdown' : 'Trailing drawdown'}
          value={rules.drawdown}
          onChange={(drawdown) => drawdown && set({ drawdown })}
        />
        <FormField group label="Drawdown type">
          {() => (
            <Segmented
              label="Drawdown type"
              options={MODES}
              value={rules.drawdownMode}
              onChange={(drawdownMode) => set({ drawdownMode })}
            />
          )}
        </FormField>
        <RuleNumber
          money
          aboveZero
          label="Profit target"
          value={rules.profitTarget}
          onChange={(profitTarget) => profitTarget && set({ profitTarget })}
        />
        <RuleNumber
          money
          label="Daily loss limit"
          optional="None"
          value={rules.dailyLossLimit}
          onChange={(dailyLossLimit) => set({ dailyLossLimit })}
        />
        {hasDailyLimit && (
          <DailyLimitChoice
            label="At the daily loss limit (evaluation and funded)"
            fails={rules.dailyLossBreaches}
            onChange={(dailyLossBreaches) => set({ dailyLossBreaches })}
          />
        )}
        <RuleNumber
          label="Max contracts (full size)"
          optional="No limit"
          value={maxContracts}
          onChange={(contracts) => set({ maxContracts: contracts })}
        />
        <RuleNumber
          label="Min trading days"
          optional="None"
          value={rules.evaluationMinDays}
          onChange={(evaluationMinDays) => set({ evaluationMinDays })}
        />
        <RuleNumber
          label="Days allowed"
          optional="No limit"
          value={rules.evaluationDaysLimit}
          onChange={(evaluationDaysLimit) => set({ evaluationDaysLimit })}
        />
        <RuleNumber
          label="Consistency (best day under % of profit)"
          optional="No rule"
          title={CONSISTENCY_HELP}
          value={rules.evaluationConsistencyPct}
          onChange={(evaluationConsistencyPct) => set({ evaluationConsistencyPct })}
        />
        <RuleNumber
          money
          label="Evaluation fee"
          value={rules.evaluationFee}
          onChange={(fee) => set({ evaluationFee: fee ?? 0 })}
        />
        <ContractScalingList
          steps={rules.evaluationScaling}
          startContracts={maxContracts}
          onChange={(evaluationScaling) => set({ evaluationScaling })}
        />
      </Group>

      <Group id="funded" title="Funded">
        {rules.drawdownMode !== 'static' && (
          <RuleNumber
            money
            label="Drawdown buffer"
            optional="Never"
            title={BUFFER_HELP}
            value={rules.lockAt}
            onChange={(lockAt) => set({ lockAt })}
          />
        )}
        <RuleNumber
          money
          label="Daily loss limit"
          optional="None"
          value={rules.fundedDailyLossLimit}
          onChange={(fundedDailyLossLimit) => set({ fundedDailyLossLimit })}
        />
        <RuleNumber
          label="Min trading days to a payout"
          optional="None"
          value={rules.fundedMinDays}
          onChange={(fundedMinDays) => set({ fundedMinDays })}
        />
        <RuleNumber
          money
          label="Min payout"
          optional="None"
          value={rules.minPayout}
          onChange={(minPayout) => set({ minPayout })}
        />
        <RuleNumber
          label="Consistency (best day under % of profit)"
          optional="No rule"
          title={CONSISTENCY_HELP}
          value={rules.consistencyPct}
          onChange={(consistencyPct) => set({ consistencyPct })}
        />
        <RuleNumber
          label="Profit split (your %)"
          optional="100"
          title={SPLIT_HELP}
          value={rules.profitSplitPct}
          onChange={(split) => set({ profitSplitPct: split && Math.min(split, 100) })}
        />
        <RuleNumber
          money
          label="Activation fee"
          value={rules.activationFee}
          onChange={(fee) => set({ activationFee: fee ?? 0 })}
        />
        <PayoutCapsList caps={rules.payoutCaps} onChange={(payoutCaps) => set({ payoutCaps })} />
        <ContractScalingList
          steps={rules.fundedScaling}
          startContracts={maxContracts}
          onChange={(fundedScaling) => set({ fundedScaling })}
        />
      </Group>
    </>
  );
}

/**
 * `id` is also the name of the group's flag in `Folds`; the open variant has no use for it.
 */
type GroupProps = { id: 'evaluation' | 'funded'; title: string; children: ReactNode };

/**
 * The plain variant: a heading in place of the button, and the fields always in view.
 */
function OpenGroup({ title, children }: GroupProps) {
  return (
    <section className={styles.group} aria-label={title}>
      <h3>{title}</h3>
      <div className={gridStyles.grid}>{children}</div>
    </section>
  );
}

/**
 * A folded group takes its fields out of the tree instead of hiding them, so whatever a field
 * holds in its own state is gone when the group opens again. The rules themselves aren't touched,
 * since they live with the parent.
 */
function FoldedGroup({ id, title, children }: GroupProps) {
  // Both groups use the same key and so the same record. The press therefore changes its own flag
  // on top of the current record: from both open, a press on Funded gives { evaluation: true,
  // funded: false }. Writing the one flag alone would drop the other, and `isFolds` would turn the
  // record down.
  const [open, setOpen] = usePersistentState('ui.propRulesOpen', BOTH_OPEN, isFolds);
  return (
    <section className={styles.group} aria-label={title}>
      <button type="button" aria-expanded={open[id]} onClick={() => setOpen((now) => ({ ...now, [id]: !now[id] }))}>
        {title}
        <ChevronDown className="chevron" aria-hidden />
      </button>
      {open[id] && <div className={gridStyles.grid}>{children}</div>}
    </section>
  );
}

/**
 * The names must match the ids in `GroupProps`, because a group looks up its flag with `open[id]`.
 */
type Folds = { evaluation: boolean; funded: boolean };
/**
 * Nothing is folded to begin with. It can stand below the component that uses it, as it is read
 * when that renders, after the module has run.
 */
const BOTH_OPEN: Folds = { evaluation: true, funded: true };

/**
 * Checks a value of unknown shape before its flags are used. Both have to be booleans: {
 * evaluation: true } alone is refused, while further properties do no harm.
 */
function isFolds(value: unknown): value is Folds {
  return isRecord(value) && typeof value.evaluation === 'boolean' && typeof value.funded === 'boolean';
}
