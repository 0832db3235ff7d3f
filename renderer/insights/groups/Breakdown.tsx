/*
 * Shows the best group of each kind, then a table for each breakdown the trader has picked, with
 * chips to pick them and a field for the minimum of trades. The tables are chosen by the current
 * prefs, while their contents come from insights and follow later. Chips and field only report
 * changes through onChange and hold nothing themselves. A click on a row opens the groups of its
 * table at that row.
 */
import type { InsightsPrefs } from '../../../shared/edge/plan/insightsPrefs';
import { TRADE_OF_DAY } from '../../../shared/edge/timeDimensions';
import { useResultUnit } from '../../journal/resultUnit';
import { Chip } from '../../kit/choices/Chip';
import { GUIDE_NAME } from '../../kit/scrollGuide/guideMarks';
import { EdgeSection } from '../../simulator/EdgeSection';
import type { NumberRange } from '../../simulator/fields/numberRange';
import { RangeInput } from '../../simulator/fields/RangeInput';
import { countsShown } from '../countsShown';
import styles from '../Findings.module.css';
import { BestOfEach } from './BestOfEach';
import { BreakdownTable } from './BreakdownTable';
import type { GroupSectionProps } from './groupSectionProps';

type BreakdownProps = Pick<GroupSectionProps, 'insights' | 'showGroups'> & {
  /** As they are set at this moment; the figures follow. */
  prefs: InsightsPrefs;
  onChange: (changes: Partial<InsightsPrefs>) => void;
};

/**
 * Whole numbers from 1 to 200. The field's handler passes over an empty or zero value, so the last
 * minimum stays in force.
 */
const MIN_TRADES: NumberRange = { step: 1, least: 1, most: 200, whole: true };

/** The best group of each kind, and every group of the chosen breakdowns. */
export function Breakdown({ insights, showGroups, prefs, onChange }: BreakdownProps) {
  const { format } = useResultUnit();
  const { byDimension } = insights;
  const note = countsShown(insights.filter);
  // Goes through byDimension rather than the stored ids, so the tables keep its order and an id
  // without a dimension drops out.
  const chosen = byDimension.filter(({ dimension }) => prefs.breakdown.includes(dimension.id));
  // If nothing stored fits, the first breakdown stands in, so the section isn't left without a
  // table as long as there is a dimension.
  const shown = chosen.length > 0 ? chosen : byDimension.slice(0, 1);
  const isAll = shown.length === byDimension.length;
  // An empty list is ignored, which keeps the last pressed chip from being switched off. The All
  // chip, when already pressed, goes back to the first breakdown alone.
  const choose = (list: typeof shown) => {
    if (list.length > 0) onChange({ breakdown: list.map(({ dimension }) => dimension.id) });
  };

  return (
    <EdgeSection
      id="edge-breakdown"
      title="Breakdown"
      note="The best group of each kind, then every group side by side."
      tools={
        <span className={styles.sentence}>
          Rank groups with at least
          <RangeInput
            label="Rank groups with at least, trades"
            value={prefs.minTrades}
            range={MIN_TRADES}
            onChange={(minTrades) => minTrades && onChange({ minTrades })}
          />
          trades
        </span>
      }
    >
      <BestOfEach insights={insights} showGroups={showGroups} />
      <div {...{ [GUIDE_NAME]: 'Breakdown tables' }}>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset would bring a box and a legend of its own */}
        <div role="group" aria-label="Break down by (pick one or more)" className={styles.chips}>
          <Chip
            pressed={isAll}
            title="Show every breakdown at once"
            onClick={() => choose(isAll ? byDimension.slice(0, 1) : byDimension)}
          >
            All
          </Chip>
          {byDimension.map((one) => {
            // The click below flips this one and leaves the others. With A and C shown, clicking B
            // keeps A, B and C; clicking A keeps only C. It starts from what is shown, so the
            // breakdown that stands in by default counts as picked too.
            const isShown = shown.includes(one);
            return (
              <Chip
                key={one.dimension.id}
                pressed={isShown}
                onClick={() => choose(byDimension.filter((other) => shown.includes(other) !== (other === one)))}
              >
                {one.dimension.title}
              </Chip>
            );
          })}
        </div>
        <div className={shown.length > 1 ? styles.tables : undefined}>
          {shown.map(({ dimension, groups }) => (
            <section key={dimension.id} className={`card ${styles.table}`}>
              {shown.length > 1 && <h3>{dimension.title}</h3>}
              {note && dimension.id === TRADE_OF_DAY && <p className="small muted">{note}</p>}
              <BreakdownTable
                groups={groups}
                label={dimension.title}
                format={format}
                onOpen={(place) => showGroups(dimension.title, groups, place)}
              />
            </section>
          ))}
        </div>
      </div>
    </EdgeSection>
  );
}
