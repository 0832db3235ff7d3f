import { SIZING } from '../../../shared/simulator/settings/simulatorSettings';
import { formatNumber } from '../../../shared/values/format';
import { roundCents } from '../../../shared/values/money';
import { Segmented } from '../../kit/choices/Segmented';
import { NumberLine } from '../fields/NumberLine';
import { MONEY, type NumberRange } from '../fields/numberRange';
import { RailGroup } from './RailGroup';
import type { RailGroupProps } from './RulesRail';

const PERCENT: NumberRange = { step: 0.05, aboveZero: true, most: 20 };

export function SizeGroup({ settings, onChange, withoutRisk }: RailGroupProps & { withoutRisk: number }) {
  const { sizing, fixedRisk, percent } = settings;
  return (
    <RailGroup title="Size">
      <Segmented tight label="Size" options={SIZING} value={sizing} onChange={(mode) => onChange({ sizing: mode })} />
      {sizing === 'fixed' && (
        <NumberLine
          label="Risk per trade"
          range={MONEY}
          value={fixedRisk}
          onChange={(risk) => risk && onChange({ fixedRisk: risk })}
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
      {sizing !== 'actual' && withoutRisk > 0 && (
        <p className="small muted">
          {withoutRisk === 1
            ? '1 trade has no risk (no stop or default risk), so it’s left out.'
            : `${formatNumber(withoutRisk)} trades have no risk (no stop or default risk), so they’re left out.`}
        </p>
      )}
    </RailGroup>
  );
}
