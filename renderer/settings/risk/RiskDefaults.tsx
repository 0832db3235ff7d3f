/*
 * Lays out the rows of the risk record, each of which sends just the field it changed through the
 * one `set`. The two amounts are typed text: useSavedText gets a `write` that turns the stored
 * value into text and a `read` that answers undefined for a text that can't be kept. Both go
 * through readRisk, but they differ on an empty field and on zero.
 */
import type { RiskSettings } from '../../../shared/trades/risk';
import { numberRefusal } from '../../../shared/values/numberRefusal';
import { typedAmount } from '../../../shared/values/typedAmount';
import { Segmented } from '../../kit/choices/Segmented';
import { Select } from '../../kit/choices/Select';
import { type SavedText, useSavedText } from '../../kit/fields/useSavedText';
import { SettingRow } from '../../kit/rows/SettingRow';
import { ChoiceRow } from '../rows/ChoiceRow';
import { SwitchRow } from '../rows/SwitchRow';
import styles from './RiskDefaults.module.css';
import { defaultRiskHelp, RISK_UNITS, RISK_USES, readRisk, TOLERANCE_UNITS, toleranceHelp } from './riskTexts';

type RiskRowProps = { risk: RiskSettings; set: (fields: Partial<RiskSettings>) => Promise<void> };

/** The risk of trades without a stop, and how near to zero a trade is break-even. */
export function RiskDefaults({ risk, set }: RiskRowProps) {
  return (
    <>
      <DefaultRiskRow risk={risk} set={set} />
      <ChoiceRow
        label="Use the default risk"
        help="Whether trades with a stop use it or the default."
        more="Only without a stop: trades with a stop keep it. Always: every trade uses the default instead. A risk typed on a trade always wins."
        options={RISK_USES}
        value={risk.useDefault}
        onChange={(useDefault) => set({ useDefault })}
      />
      <SwitchRow
        label="Show an estimated stop"
        help="For trades without a stop, show the stop the default risk implies, marked Estimated."
        checked={risk.estimateStop}
        onChange={(estimateStop) => set({ estimateStop })}
      />
      <ToleranceRow risk={risk} set={set} />
    </>
  );
}

function DefaultRiskRow({ risk, set }: RiskRowProps) {
  const amount = useSavedText<number | null>({
    stored: risk.defaultRisk,
    // `??` and not `||`: just a missing default risk gives an empty field, and null never shows as
    // a word.
    write: (value) => `${value ?? ''}`,
    read(text) {
      const value = readRisk(text);
      // readRisk takes zero, but a default risk of zero is refused here. So "1,500" gives 1500,
      // "0" gives undefined, and an empty field gives null, which is stored as no default risk.
      return value === 0 ? undefined : value;
    },
    onSave: (defaultRisk) => set({ defaultRisk }),
    keepRefused: true,
  });
  return (
    <SettingRow
      label="Default risk"
      help={defaultRiskHelp(risk)}
      error={refusalOf(amount, 'Enter an amount above zero, or leave empty.')}
    >
      <AmountField label="Default risk" placeholder="None" amount={amount} />
      <Select
        label="Default risk unit"
        options={RISK_UNITS}
        value={risk.defaultRiskUnit}
        onChange={(defaultRiskUnit) => set({ defaultRiskUnit })}
      />
    </SettingRow>
  );
}

/**
 * The help goes by the text in the field and not by the stored tolerance. A text that can't be
 * read counts as 0 there, while the error tells what is wrong with it.
 */
function ToleranceRow({ risk, set }: RiskRowProps) {
  const amount = useSavedText<number>({
    stored: risk.breakevenTolerance,
    // Zero is written as an empty field, where the placeholder shows 0. readTolerance turns the
    // empty field back into 0, so the two agree.
    write: (value) => `${value || ''}`,
    read: readTolerance,
    onSave: (breakevenTolerance) => set({ breakevenTolerance }),
    keepRefused: true,
  });
  return (
    <SettingRow
      label="Break-even tolerance"
      more="Days, weeks, months, groups and the dashboard's Net P&L show the result of winners and losers, without break-even trades. Goals, the trades table and the dashboard's balance and drawdown count every trade."
      help={toleranceHelp(readTolerance(amount.text) ?? 0, risk.breakevenUnit)}
      error={refusalOf(amount, 'Enter zero or more, or leave empty.')}
    >
      <AmountField label="Break-even tolerance" placeholder="0" amount={amount} />
      <Segmented
        label="Break-even tolerance unit"
        options={TOLERANCE_UNITS}
        value={risk.breakevenUnit}
        onChange={(breakevenUnit) => set({ breakevenUnit })}
      />
    </SettingRow>
  );
}

/**
 * Answers null unless the field is refused. The text is parsed once more, as numberRefusal takes
 * both the text and what typedAmount made of it.
 */
function refusalOf({ refused, text }: SavedText, problem: string): string | null {
  return refused ? numberRefusal(text, typedAmount(text), problem) : null;
}

/**
 * An empty field is a tolerance of 0, but undefined has to pass through as the sign of a bad text:
 * "" gives 0 and "-5" gives undefined. A `??` here would turn both into 0 and save a tolerance
 * that nobody typed.
 */
function readTolerance(text: string): number | undefined {
  const value = readRisk(text);
  return value === null ? 0 : value;
}

/**
 * The field's own props are spread last, so they win over an attribute above of the same name.
 * `aria-invalid` is undefined rather than false, which leaves the attribute out while nothing is
 * refused.
 */
function AmountField({ label, placeholder, amount }: { label: string; placeholder: string; amount: SavedText }) {
  return (
    <input
      type="text"
      inputMode="decimal"
      aria-label={label}
      aria-invalid={amount.refused || undefined}
      placeholder={placeholder}
      className={styles.amount}
      {...amount.props}
    />
  );
}
