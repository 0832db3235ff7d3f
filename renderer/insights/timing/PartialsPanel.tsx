/*
 * Lets the trader set which share of a position to take off, and shows what doing so at several
 * levels of R would have made against the trades as they were. A change of the share goes up
 * through `onChange`; the new figures come back in `partials`. The last sentence compares the
 * shares that were tried, not just the chosen one.
 */
import { useMemo } from 'react';
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { partialNote, partialsTried } from '../../../shared/edge/plan/timingTexts';
import { rText, signedR } from '../../../shared/edge/rTexts';
import { tradeCount, wholePercent } from '../../../shared/values/format';
import { bold, chartTip } from '../../kit/charts/chartTip';
import type { NumberRange } from '../../simulator/fields/numberRange';
import { RangeInput } from '../../simulator/fields/RangeInput';
import styles from '../Findings.module.css';
import type { TimingFigures } from '../model/timingFigures';
import { axisR } from './axisR';
import { RuleChart } from './RuleChart';
import { TimingPane } from './TimingPane';

type PartialsPanelProps = {
  partials: TimingFigures['partials'];
  /** What the figures lack, if they do. */
  lacks: string | null;
  /**
   * A fraction, as it is stored: 0.5 is shown as 50 in the field.
   */
  share: number;
  onChange: (changes: Partial<InsightsPrefs>) => void;
};

/**
 * In percent, unlike `share`. The field rounds 0.55 * 100, which is 55.00000000000001, to 55, and
 * ignores an empty or zero entry.
 */
const SHARE: NumberRange = { step: 5, least: 5, most: 95 };

/** Where taking some of the position off would have paid. */
export function PartialsPanel({ partials, lacks, share, onChange }: PartialsPanelProps) {
  // `own` carries the share its table was worked out with. The texts use that one rather than the
  // `share` of the field, so they match the bars even while the figures lag behind.
  const { tried, own, ownPays, earlyExits, pays } = partials;
  // Without `own` the list is empty and the chart isn't drawn; the zeros used as fallbacks below
  // only satisfy the types.
  const bars = useMemo(
    () =>
      (own?.table.rows ?? []).map(({ atR, total, taken }) => ({
        label: `${rText(atR)}R`,
        total,
        tip: chartTip(
          `${wholePercent(own?.share ?? 0)} off at ${rText(atR)}R`,
          ['Total ', bold(signedR(total)), ` · taken on ${tradeCount(taken)}`],
          `As you traded: ${signedR(own?.table.none ?? 0)}`,
        ),
      })),
    [own],
  );
  return (
    <TimingPane title="When to take partials">
      <div className={styles.sentence}>
        Take
        <RangeInput
          label="Share of the position taken off, percent"
          value={Math.round(share * 100)}
          range={SHARE}
          onChange={(percent) => percent && onChange({ partialShare: percent / 100 })}
        />
        % of the position off at
      </div>
      {lacks && <p>{lacks}</p>}
      {own && !lacks && (
        <>
          <p>{partialNote(own.share, own.table, earlyExits)}</p>
          <RuleChart
            bars={bars}
            best={ownPays ? own.table.rows.findIndex(({ atR }) => atR === ownPays.atR) : -1}
            baseline={own.table.none}
            name="Partial at"
            label="Total by where the partial is taken"
            format={axisR}
          />
          <p>
            {partialsTried(
              tried.map(({ share }) => share),
              pays,
            )}
          </p>
        </>
      )}
    </TimingPane>
  );
}
