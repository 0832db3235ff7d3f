/*
 * Edits the prop firm settings in the simulator's rail: the switch, the firm's rules, and the
 * costs and limits of the simulated runs. The settings come from usePropSettings, the hook that
 * the results section reads too, so both work on the same ones. With the switch off, only the
 * switch and an explanation remain. Controls send just the field they change, except that the
 * rules are replaced as a whole, whether filled from a preset or edited by hand.
 */
import { MAX_PERIOD_DAYS } from '../../../shared/simulator/settings/simPropSettings';
import { TickLine } from '../../kit/choices/TickLine';
import { PropRulesFields } from '../../prop/rules/PropRulesFields';
import { NumberLine } from '../fields/NumberLine';
import { COUNT, MONEY } from '../fields/numberRange';
import { RailGroup } from '../rail/RailGroup';
import { FillRules } from './FillRules';
import styles from './PropRulesGroup.module.css';
import { usePropSettings } from './usePropSettings';

export const PROP_RULES_ID = 'sim-prop-rules';

/** Whose programme the trades go through, and what the trader would buy and follow of it. */
export function PropRulesGroup() {
  const [settings, change] = usePropSettings();
  const { open, rules } = settings;
  // The number fields treat an empty input in three ways. The funded fee is stored as a number, so
  // 0 is shown as "None" and clearing the field stores 0 again. The limits on evaluations and
  // payouts store null itself, which stands for no limit. The days per run must have a value: an
  // empty or zero input is ignored and the stored number stays, with MAX_PERIOD_DAYS as the cap.
  return (
    <div id={PROP_RULES_ID} className={styles.block}>
      <RailGroup title="Prop firm">
        <TickLine checked={open} onChange={(on) => change({ open: on })}>
          Apply a prop firm’s rules
        </TickLine>
        {open ? (
          <FillRules onFill={(filled) => change({ rules: filled })} />
        ) : (
          <p className="small muted">
            Your record and the simulated trades through a firm’s evaluation and funded account. While on, the goals’
            pass probability uses its evaluation rules.
          </p>
        )}
      </RailGroup>
      {open && (
        <>
          <div className={styles.rules}>
            <PropRulesFields foldable rules={rules} onChange={(next) => change({ rules: next })} />
          </div>
          <RailGroup title="Prop costs and limits">
            <TickLine
              checked={settings.evaluationMonthly}
              onChange={(evaluationMonthly) => change({ evaluationMonthly })}
            >
              The evaluation fee is monthly
            </TickLine>
            <NumberLine
              label="Funded monthly fee"
              range={MONEY}
              empty="None"
              value={settings.fundedMonthlyFee || null}
              onChange={(fee) => change({ fundedMonthlyFee: fee ?? 0 })}
            />
            <NumberLine
              label="Evaluations at most"
              range={COUNT}
              empty="No limit"
              value={settings.maxAttempts}
              onChange={(maxAttempts) => change({ maxAttempts })}
            />
            <NumberLine
              label="Payouts to follow"
              range={COUNT}
              empty="Until blown"
              value={settings.maxPayouts}
              onChange={(maxPayouts) => change({ maxPayouts })}
            />
            <NumberLine
              label="Trading days per simulated run"
              range={{ ...COUNT, cap: MAX_PERIOD_DAYS }}
              value={settings.periodDays}
              onChange={(days) => days && change({ periodDays: days })}
            />
            <p className="small muted">After a failed evaluation a new one is bought. A month is 21 trading days.</p>
          </RailGroup>
        </>
      )}
    </div>
  );
}
