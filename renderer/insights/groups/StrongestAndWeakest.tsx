/*
 * Shows the strongest groups beside the weakest, each in a panel with its plan choices. Both lists
 * come from insights.ranked, already sorted out and in order. The minimum of trades in the texts
 * is the one these lists were worked out with, not a newer setting that is still under way.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { useResultUnit } from '../../journal/resultUnit';
import { EdgeSection } from '../../simulator/EdgeSection';
import styles from '../Findings.module.css';
import type { GroupSectionProps } from './groupSectionProps';
import { RankPanel } from './RankPanel';

/** The groups that gained and lost most surely. */
export function StrongestAndWeakest({ insights, choices, showGroups }: GroupSectionProps) {
  const { format } = useResultUnit();
  const { ranked, prefs } = insights;
  // Spread into both panels, so a choice made in one also shows in the other if the same group is
  // listed there.
  const shared = { format, choices };
  return (
    <EdgeSection
      id="edge-ranks"
      title="Strongest and weakest"
      // On one line with the head of the report beside it.
      tools={
        <span
          className="muted small"
          title={`The groups that stand out most, with ${prefs.minTrades}+ trades. Click one to see its trades.`}
        >
          {prefs.minTrades}+ trades
        </span>
      }
    >
      <div className={styles.ranks}>
        <RankPanel
          title="Strongest"
          icon={TrendingUp}
          groups={ranked.best}
          empty={`Nothing stands out yet with ${prefs.minTrades}+ trades.`}
          onOpen={(place) => showGroups('Strongest', ranked.best, place)}
          {...shared}
        />
        <RankPanel
          title="Weakest"
          icon={TrendingDown}
          groups={ranked.worst}
          empty="No group is clearly losing."
          onOpen={(place) => showGroups('Weakest', ranked.worst, place)}
          {...shared}
        />
      </div>
    </EdgeSection>
  );
}
