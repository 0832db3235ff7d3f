/*
 * Lays out the editable numbers of an account's rules and reports each edit as a partial change.
 * It holds no state: values come from `rules`, and a saved field calls `onChange` with its own
 * key. Which fields appear depends on the phase, the drawdown mode, the daily loss limit and the
 * safety net, so one edit can bring up or hide others.
 */
import type { PropRules } from '../../../shared/prop/propRules';
import { safetyNet } from '../../../shared/prop/ruleLevels';
import { formatCurrency } from '../../../shared/values/format';
import { FormField } from '../../kit/fields/FormField';
import { SavedDateField } from '../../kit/fields/SavedDateField';
import { ContractScalingList } from '../rules/ContractScalingList';
import { DailyLimitChoice } from '../rules/DailyLimitChoice';
import { PayoutCapsList } from '../rules/PayoutCapsList';
import gridStyles from '../rules/RuleGrid.module.css';
import { BUFFER_HELP, CONSISTENCY_HELP, SPLIT_HELP } from '../rules/ruleChoices';
import { AmountField } from './AmountField';

type RuleFieldsProps = {
  /**
   * Fields that are hidden keep their values in here, since hiding one sends no change.
   */
  rules: PropRules;
  /** Above the fees. */
  feesNote: string | null;
  /**
   * Gets just the field that was edited, such as `{ drawdown: 2500 }`, so the receiver must merge
   * it into the rules and not replace them.
   */
  onChange: (changes: Partial<PropRules>) => void;
};

/** The numbers of one account's rules, those of its phase alone. */
export function RuleFields({ rules, feesNote, onChange }: RuleFieldsProps) {
  // A funded account gets the profit split, minimum payout and payout caps, and a drawdown buffer
  // unless its drawdown is static. Any other phase gets the profit target instead.
  // `minTradingDays` is one field under two labels: days per payout when funded, days to pass
  // otherwise.
  const isFunded = rules.phase === 'funded';
  // Null when these rules have no safety net; the reduced contract limit is then left out, as
  // there is no balance for it to end at.
  const net = safetyNet(rules);
  // Serves the note on micros alone: without a limit it reads "6 contracts = 60 micros", with a
  // limit of 4 "4 contracts = 40 micros". The fields and the scaling list get the real
  // `maxContracts`, null included, so the 6 never passes for a limit.
  const contracts = rules.maxContracts ?? 6;
  // The choice of what happens at the daily loss limit shows only while there is a limit. The
  // profit split is capped at 100: 120 is saved as 100, while null and 0 pass through `split &&`
  // unchanged, so an emptied field stays empty. The fees note stands right above the two fees it
  // speaks of, to be read before a fee is entered a second time.
  return (
    <>
      <AmountField
        required
        money
        label="Max drawdown"
        value={rules.drawdown}
        onSave={(drawdown) => onChange({ drawdown })}
      />
      {isFunded && rules.drawdownMode !== 'static' && (
        <AmountField
          money
          label="Drawdown buffer"
          title={BUFFER_HELP}
          value={rules.lockAt}
          onSave={(lockAt) => onChange({ lockAt })}
        />
      )}
      {!isFunded && (
        <AmountField
          money
          label="Profit target"
          value={rules.profitTarget}
          onSave={(profitTarget) => onChange({ profitTarget })}
        />
      )}
      <AmountField
        money
        label="Daily loss limit"
        value={rules.dailyLossLimit}
        onSave={(dailyLossLimit) => onChange({ dailyLossLimit })}
      />
      {rules.dailyLossLimit !== null && (
        <DailyLimitChoice
          label="At the daily loss limit"
          fails={rules.dailyLossBreaches}
          onChange={(dailyLossBreaches) => onChange({ dailyLossBreaches })}
        />
      )}
      <AmountField
        label="Max contracts per trade"
        title="Full size. A micro counts as a tenth: 6 contracts = 60 micros."
        value={rules.maxContracts}
        onSave={(maxContracts) => onChange({ maxContracts })}
      />
      {net !== null && (
        <AmountField
          label="Contracts below safety net"
          title={`Fewer contracts until the balance reaches ${formatCurrency(net)}. Empty: no limit of its own.`}
          value={rules.reducedContracts}
          onSave={(reducedContracts) => onChange({ reducedContracts })}
        />
      )}
      <AmountField
        label={isFunded ? 'Trading days per payout' : 'Trading days to pass'}
        value={rules.minTradingDays}
        onSave={(minTradingDays) => onChange({ minTradingDays })}
      />
      <AmountField
        label="Consistency %"
        title={`The best day must stay under this share of the profit. ${CONSISTENCY_HELP}`}
        value={rules.consistencyPct}
        onSave={(consistencyPct) => onChange({ consistencyPct })}
      />
      {isFunded && (
        <>
          <AmountField
            label="Profit split (your %)"
            title={SPLIT_HELP}
            value={rules.profitSplitPct}
            onSave={(split) => onChange({ profitSplitPct: split && Math.min(split, 100) })}
          />
          <AmountField
            money
            label="Minimum payout"
            value={rules.minPayout}
            onSave={(minPayout) => onChange({ minPayout })}
          />
        </>
      )}
      <ContractScalingList
        steps={rules.contractScaling}
        startContracts={rules.maxContracts}
        onChange={(contractScaling) => onChange({ contractScaling })}
      />
      {isFunded && <PayoutCapsList caps={rules.payoutCaps} onChange={(payoutCaps) => onChange({ payoutCaps })} />}
      <p className={`muted small ${gridStyles.wide}`}>
        Contracts are full size, in one trade: a micro counts as a tenth ({contracts} contracts = {contracts * 10}{' '}
        micros).
      </p>
      {feesNote && <p className={`muted small ${gridStyles.wide}`}>{feesNote}</p>}
      <AmountField
        required
        money
        label="Evaluation fee"
        title="What you paid for this account's evaluation, resets included"
        value={rules.evaluationFee}
        onSave={(evaluationFee) => onChange({ evaluationFee })}
      />
      <AmountField
        required
        money
        label="Activation fee"
        title="What you paid to activate it as a funded account"
        value={rules.activationFee}
        onSave={(activationFee) => onChange({ activationFee })}
      />
      <FormField label="Account started" title="Trades before this day belong to an earlier account and are left out">
        {(marks) => (
          <SavedDateField
            {...marks}
            empty="None"
            stored={rules.startDate}
            onSave={(startDate) => onChange({ startDate })}
          />
        )}
      </FormField>
    </>
  );
}
