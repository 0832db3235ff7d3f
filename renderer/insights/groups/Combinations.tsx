/*
 * Shows the combinations that win more often than usual beside those that lose more often, in two
 * panels of the same make. Both lists come ready from insights.likely, so nothing is ranked here.
 * The panels share the unit's format and the plan choices, and a click opens the panel's own list
 * at the clicked place.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { formatPercent } from '../../../shared/values/format';
import { useResultUnit } from '../../journal/resultUnit';
import { EdgeSection } from '../../simulator/EdgeSection';
import styles from '../Findings.module.css';
import type { GroupSectionProps } from './groupSectionProps';
import { RankPanel } from './RankPanel';

/** Two or three groups at once that win clearly more or less often than usual. */
export function Combinations({ insights, choices, showGroups }: GroupSectionProps) {
  const { format } = useResultUnit();
  const { likely, overall, prefs } = insights;
  // Brings its own leading space, so the sentence in the note still reads well without a win rate:
  // "than your usual 55%" or just "than your usual".
  const usual = overall.winRate === null ? '' : ` ${formatPercent(overall.winRate)}`;
  const { wins, losses } = likely;
  const shared = { format, choices };
  return (
    <EdgeSection
      id="edge-combinations"
      title="Combinations"
      note={`Two or three groups at once (e.g. a strategy on a weekday in a session), with ${prefs.minTrades}+ trades, that win clearly more or less often than your usual${usual}. Found across every breakdown.`}
    >
      <div className={styles.pair}>
        <RankPanel
          title="Likely to win"
          icon={TrendingUp}
          groups={wins}
          empty="No combination clearly wins more often yet."
          onOpen={(place) => showGroups('Likely to win', wins, place)}
          {...shared}
        />
        <RankPanel
          title="Likely to lose"
          icon={TrendingDown}
          groups={losses}
          empty="No combination clearly loses more often."
          onOpen={(place) => showGroups('Likely to lose', losses, place)}
          {...shared}
        />
      </div>
    </EdgeSection>
  );
}
