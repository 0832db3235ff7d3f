/*
 * Lists groups of trades as ranked buttons, or a line of text when there are none. The order is
 * the caller's: nothing is sorted here.
 */
import type { EdgeGroup } from '../../shared/edge/edgeGroups';
import { formatNumber } from '../../shared/values/format';
import { NamedSum } from './NamedSum';
import styles from './Ranks.module.css';

type GroupListProps = {
  title: string;
  groups: readonly EdgeGroup[];
  /** Says that there are none. */
  empty: string;
  format: (total: number) => string;
  /**
   * Gets the group's index in `groups`, counted from 0, though the ordered list may number its
   * rows from 1.
   */
  onOpen: (place: number) => void;
};

/**
 * Groups of different dimensions can share a key, so a row's React key joins the two; the key
 * alone could then occur twice in one list.
 */
export function GroupList({ title, groups, empty, format, onOpen }: GroupListProps) {
  return (
    <section>
      <h3>{title}</h3>
      {groups.length === 0 ? (
        <p className="muted">{empty}</p>
      ) : (
        <ol className={styles.ranks}>
          {groups.map(({ dimension, dimensionTitle, key, trades, total }, place) => (
            <li key={`${dimension} ${key}`}>
              <NamedSum
                name={key}
                note={`${dimensionTitle} · ${formatNumber(trades.length)} trades`}
                sum={total}
                format={format}
                onClick={() => onOpen(place)}
              />
            </li>
          ))}
        </ol>
      )}
    </section>
  );
}
