/*
 * Sets whether part of a trade comes off early, how much of it and at what profit. A partial of
 * null means off, and hides the fields. Switching it off drops the numbers, so switching it on
 * again starts from half at 1 R.
 */
import { NO_RISK } from '../../journal/noRisk';
import { TickLine } from '../../kit/choices/TickLine';
import { NumberLine } from '../fields/NumberLine';
import type { NumberRange } from '../fields/numberRange';
import { RailGroup } from './RailGroup';
import type { RulesInRProps } from './RulesRail';

/**
 * In percent, while the setting holds a fraction: 35 here is a share of 0.35. The field rounds on
 * the way back, as 0.55 * 100 comes out slightly above 55.
 */
const SHARE: NumberRange = { step: 5, least: 5, most: 95 };
const AT_R: NumberRange = { step: 0.25, aboveZero: true, most: 20 };
const HALF_AT_ONE = { share: 0.5, atR: 1 };

export function PartialsGroup({ settings, onChange, hasRisk }: RulesInRProps) {
  const { partial } = settings;
  return (
    <RailGroup title="Partials">
      <TickLine checked={partial !== null} onChange={(on) => onChange({ partial: on ? HALF_AT_ONE : null })}>
        Take part off at a profit
      </TickLine>
      {partial && (
        <>
          <NumberLine
            label="Take off"
            unit="%"
            range={SHARE}
            value={Math.round(partial.share * 100)}
            onChange={(percent) => percent && onChange({ partial: { ...partial, share: percent / 100 } })}
          />
          <NumberLine
            label="At"
            unit="R"
            range={AT_R}
            value={partial.atR}
            onChange={(atR) => atR && onChange({ partial: { ...partial, atR } })}
          />
          <p className="small muted">
            {hasRisk ? 'From each trade’s best open profit (MFE); a 1-lot can’t be split, so it stays whole.' : NO_RISK}
          </p>
        </>
      )}
    </RailGroup>
  );
}
