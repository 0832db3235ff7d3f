/*
 * Lets the trader choose how trades are sized and shows the one field that the mode needs: an
 * amount, a percentage or none. Outside the actual sizes it also tells how many trades are left
 * out, if there are any. A field that comes back empty or 0 changes nothing.
 */
import { SIZING } from '../../../shared/simulator/settings/simulatorSettings';
import { roundCents } from '../../../shared/values/money';
import { Segmented } from '../../kit/choices/Segmented';
import { NumberLine } from '../fields/NumberLine';
import { MONEY, type NumberRange } from '../fields/numberRange';
import { leftOutText } from '../results/runTexts';
import { RailGroup } from './RailGroup';
import type { RailGroupProps } from './RulesRail';

/**
 * In percent and not as a fraction: 0.5 is half a percent of the balance.
 */
const PERCENT: NumberRange = { step: 0.05, aboveZero: true, most: 20 };

type SizeGroupProps = RailGroupProps & { usualRisk: number | null; withoutRisk: number };

export function SizeGroup({ settings, onChange, usualRisk, withoutRisk }: SizeGroupProps) {
  // Amount and percentage are separate settings, so changing the mode overwrites neither.
  const { sizing, riskAmount, percent } = settings;
  return (
    <RailGroup title="Size">
      <Segmented tight label="Size" options={SIZING} value={sizing} onChange={(mode) => onChange({ sizing: mode })} />
      {sizing === 'fixed' && (
        <NumberLine
          label="Risk per trade"
          range={MONEY}
          value={riskAmount ?? usualRisk}
          onChange={(risk) => risk && onChange({ riskAmount: risk })}
        />
      )}
      {sizing === 'percent' && (
        <NumberLine
          label="Risk per trade"
          unit="% of the balance"
          range={PERCENT}
          value={roundCents(percent)}
          onChange={(share) => share && onChange({ percent: share })}
        />
      )}
      {sizing !== 'actual' && withoutRisk > 0 && <p className="small muted">{leftOutText(withoutRisk)}</p>}
    </RailGroup>
  );
}
