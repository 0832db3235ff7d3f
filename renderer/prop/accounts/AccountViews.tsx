/*
 * Draws the account groups as a list, a list with one report beside it, tiles or foldable boxes,
 * depending on the view. Opening an account is passed up through onOpen, while the open boxes are
 * remembered here by report key in a stored preference. List and split return early, so the
 * sections at the end serve tiles and boxes alone.
 */
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { toggled } from '../../../shared/values/toggled';
import { usePersistentState } from '../../kit/preferences/preferences';
import type { AccountGroup } from '../accountGroups';
import { isNameList } from '../propChoice';
import type { PropView } from '../propViews';
import { PropCard, type PropCardActions } from '../report/PropCard';
import { reportKey } from '../reportKey';
import styles from './AccountViews.module.css';
import { PropList } from './PropList';
import { PropTiles } from './PropTiles';

type AccountViewsProps = {
  view: PropView;
  groups: readonly AccountGroup[];
  /** The account whose report stands beside the list. */
  side: PropAccountReport;
  onOpen: (report: PropAccountReport) => void;
  card: PropCardActions;
};

/** The accounts in the way that the trader chose. */
export function AccountViews({ view, groups, side, onOpen, card }: AccountViewsProps) {
  // Called before the early returns, since hooks must run in the same order on each render, even
  // in views without boxes.
  const [openBoxes, setOpenBoxes] = usePersistentState<string[]>('ui.propOpen', [], isNameList);
  if (view === 'list') return <PropList groups={groups} onOpen={onOpen} />;
  if (view === 'split') {
    // One key marks the row in the list and identifies the report beside it. As the aside's React
    // key it mounts a fresh card when the account changes, so no state of the previous one carries
    // over.
    const key = reportKey(side);
    return (
      <div className={styles.split}>
        <PropList groups={groups} selected={key} onOpen={onOpen} />
        <aside key={key} aria-label={`${side.displayName} report`} className={styles.side}>
          <PropCard {...card} report={side} variant="whole" />
        </aside>
      </div>
    );
  }
  const toggle = (key: string) => setOpenBoxes((open) => toggled(open, key));
  return groups.map(({ title, list }) => (
    <section key={title} aria-label={title} className={styles.group}>
      {groups.length > 1 && (
        <h3>
          {title} <span className="muted">{list.length}</span>
        </h3>
      )}
      {view === 'tiles' ? (
        <PropTiles list={list} onOpen={onOpen} />
      ) : (
        <div className={styles.boxes}>
          {list.map((report) => {
            const key = reportKey(report);
            return (
              <PropCard
                {...card}
                key={key}
                report={report}
                variant="box"
                open={openBoxes.includes(key)}
                onToggle={() => toggle(key)}
              />
            );
          })}
        </div>
      )}
    </section>
  ));
}
