/*
 * Lays out the section on timing and size: frequency and risk per trade in one row, the two day
 * rules and the partials in the next. It works nothing out itself but splits `insights` among the
 * panels. The risk and partials panels also get the current `prefs` and send changes back through
 * `onChange`.
 */
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { EdgeSection } from '../../simulator/EdgeSection';
import styles from '../Findings.module.css';
import type { Insights } from '../model/workOutInsights';
import { DayRulePanel } from './DayRulePanel';
import { HowOften } from './HowOften';
import { PartialsPanel } from './PartialsPanel';
import { RiskPerTrade } from './RiskPerTrade';

type TimingAndSizeProps = {
  insights: Insights;
  /** As they are set at this moment; the figures follow. */
  prefs: InsightsPrefs;
  onChange: (changes: Partial<InsightsPrefs>) => void;
};

const WITHOUT_RISK =
  'In R, the rules for a day count trades without a risk of their own at the average risk of a contract.';

/**
 * `minTrades` is read from `insights.prefs`, the preferences the figures were made with, so the
 * frequency note fits them. The share of the partial comes from the current `prefs`, so its field
 * shows an edit at once.
 */
export function TimingAndSize({ insights, prefs, onChange }: TimingAndSizeProps) {
  const { timing, filter } = insights;
  const { averageRisk, measured, sizing } = insights.sizing;
  const { frequency, lacks, dayRules, partials } = timing;
  // Added only when some trades lack a risk of their own: 120 in the sizing against 90 measured
  // adds it, equal counts or no sizing don't.
  const counted = sizing && sizing.trades > measured ? ` ${WITHOUT_RISK}` : '';
  return (
    <EdgeSection
      id="edge-timing"
      title="Timing & size"
      note={`How many trades to take, how much to risk, when to stop for the day and when to take partials.${counted}`}
    >
      <div className={styles.pair}>
        <HowOften frequency={frequency} minTrades={insights.prefs.minTrades} filter={filter} />
        <RiskPerTrade insights={insights} prefs={prefs} onChange={onChange} />
      </div>
      <div className={styles.trio}>
        <DayRulePanel
          title="Daily loss limit"
          kind="loss"
          rules={dayRules.loss}
          lacks={lacks}
          averageRisk={averageRisk}
        />
        <DayRulePanel
          title="Daily profit stop"
          kind="profit"
          rules={dayRules.profit}
          lacks={lacks}
          averageRisk={averageRisk}
        />
        <PartialsPanel partials={partials} lacks={lacks} share={prefs.partialShare} onChange={onChange} />
      </div>
    </EdgeSection>
  );
}
