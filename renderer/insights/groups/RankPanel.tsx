/*
 * Draws a titled list of groups, where a row opens its trades and a button beside it sets the
 * group's choice for the plan. The panel keeps no state: the choice is read from choices and
 * changed through it, so panels given the same choices agree on a group they both list. The order
 * is that of the groups passed in, and an empty list shows the given text.
 */
import type { LucideIcon } from 'lucide-react';
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { groupKey } from '../../../shared/edge/plan/choices';
import { formatPercent, tradeCount } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { CutText } from '../../kit/rows/CutText';
import { GUIDE_NAME } from '../../kit/scrollGuide/guideMarks';
import { classNames } from '../../kit/styles/classNames';
import { ChoiceButton } from '../plan/ChoiceButton';
import type { PlanChoices } from '../plan/usePlanChoices';
import styles from './RankPanel.module.css';
import { SurenessBadge } from './SurenessBadge';

type RankPanelProps = {
  title: string;
  icon: LucideIcon;
  groups: readonly EdgeGroup[];
  /** Says that there are none. */
  empty: string;
  format: (result: number) => string;
  /**
   * Gets the index in groups, so the caller has to open the same list in the same order.
   */
  onOpen: (place: number) => void;
  choices: PlanChoices;
};

/** A short list of groups that stand out, each with its choice for the plan. */
export function RankPanel({ title, icon: Icon, groups, empty, format, onOpen, choices }: RankPanelProps) {
  return (
    <section aria-label={title} className={`card ${styles.panel}`} {...{ [GUIDE_NAME]: title }}>
      <h3>
        <Icon aria-hidden />
        {title}
      </h3>
      {groups.length === 0 ? (
        <p className="muted">{empty}</p>
      ) : (
        <ol>
          {groups.map((group, place) => {
            const { key, dimensionTitle, trades, winRate, average, score, fewWeeks } = group;
            // Left out as a whole when there is no win rate, along with its dot, so the line ends
            // after the number of trades.
            const won = winRate === null ? '' : ` · ${formatPercent(winRate)} won`;
            // The React key comes from groupKey rather than the group's own key, since groups of
            // several dimensions meet in this list. The choice button stands beside the opening
            // button, not in it: HTML allows no button within a button, and a click on the choice
            // would also open the trades.
            return (
              <li key={groupKey(group)}>
                <button type="button" title="Open its trades" className={styles.open} onClick={() => onOpen(place)}>
                  <span>
                    <b>
                      <CutText>{key}</CutText>
                    </b>
                    <small>
                      <CutText>{dimensionTitle}</CutText>
                      <span className={styles.facts}>{` · ${tradeCount(trades.length)}${won}`}</span>
                    </small>
                  </span>
                  <span className={styles.end}>
                    <span className={classNames('number', pnlClass(average ?? 0))}>{format(average ?? 0)}</span>
                    <SurenessBadge score={score} />
                  </span>
                </button>
                <ChoiceButton
                  group={key}
                  state={choices.stateOf(group)}
                  fewWeeks={fewWeeks}
                  onCycle={() => choices.cycle(group)}
                />
              </li>
            );
          })}
        </ol>
      )}
    </section>
  );
}
