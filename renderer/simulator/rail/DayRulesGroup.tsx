/*
 * Draws the rules for a single day: a cap on the trades, and a loss and a profit at which to stop.
 * It holds no state: values come from the settings and edits go out as partial changes. The two
 * amounts share one unit, so choosing the other unit clears both in the same change, while
 * pressing the current one does nothing.
 */
import { DAY_UNITS } from '../../../shared/simulator/settings/simulatorSettings';
import { NO_RISK } from '../../journal/noRisk';
import { Segmented } from '../../kit/choices/Segmented';
import line from '../fields/Line.module.css';
import { NumberLine } from '../fields/NumberLine';
import { COUNT, MONEY, type NumberRange } from '../fields/numberRange';
import { RailGroup } from './RailGroup';
import type { RulesInRProps } from './RulesRail';

/**
 * Quarters of an R, above zero; an empty field, not a 0, turns a limit off.
 */
const IN_R: NumberRange = { step: 0.25, aboveZero: true };

export function DayRulesGroup({ settings, onChange, hasRisk }: RulesInRProps) {
  const { maxTradesPerDay, dayUnit, dailyLossLimit, dailyProfitTarget } = settings;
  // Spread into both amount fields, so they can't differ in range or unit.
  const limit = dayUnit === 'money' ? { range: MONEY } : { range: IN_R, unit: 'R' };
  return (
    <RailGroup title="Each day">
      <NumberLine
        label="At most"
        unit="trades"
        range={COUNT}
        empty="Off"
        value={maxTradesPerDay}
        onChange={(count) => onChange({ maxTradesPerDay: count })}
      />
      <div className={line.line}>
        <span>Day limits in</span>
        <Segmented
          tight
          label="Day limits in"
          options={DAY_UNITS}
          value={dayUnit}
          // An amount in dollars says nothing in R.
          onChange={(unit) =>
            unit !== dayUnit && onChange({ dayUnit: unit, dailyLossLimit: null, dailyProfitTarget: null })
          }
        />
      </div>
      <NumberLine
        label="Stop after losing"
        {...limit}
        empty="Off"
        value={dailyLossLimit}
        onChange={(loss) => onChange({ dailyLossLimit: loss })}
      />
      <NumberLine
        label="Stop after making"
        {...limit}
        empty="Off"
        value={dailyProfitTarget}
        onChange={(profit) => onChange({ dailyProfitTarget: profit })}
      />
      {dayUnit === 'r' && !hasRisk && <p className="small muted">{NO_RISK}</p>}
    </RailGroup>
  );
}
