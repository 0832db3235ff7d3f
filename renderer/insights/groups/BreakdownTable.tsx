/*
 * Draws the groups of one breakdown as a table whose rows open their trades by click or by the
 * Enter key. Beside each average stands a bar, scaled to the largest average of the table by size,
 * whichever its sign. Groups that aren't reliable are kept but look fainter by class, and say why
 * in the last column.
 */
import type { EdgeGroup } from '../../../shared/edge/edgeGroups';
import { formatNumber, formatPercent, formatRatio } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import styles from './BreakdownTable.module.css';
import { SurenessBadge } from './SurenessBadge';

type BreakdownTableProps = {
  groups: readonly EdgeGroup[];
  /** The name of the table for assistive technology. */
  label: string;
  format: (result: number) => string;
  /**
   * Gets the index in groups, so the rows must be drawn in the order of that list.
   */
  onOpen: (place: number) => void;
};

/** Every group of a breakdown side by side. */
export function BreakdownTable({ groups, label, format, onOpen }: BreakdownTableProps) {
  if (groups.length === 0) return <p className="muted">No trades have this yet.</p>;
  // The tiny floor keeps the division below from being 0 / 0, which is NaN, when the averages are
  // all zero or missing.
  const widest = Math.max(1e-9, ...groups.map(({ average }) => Math.abs(average ?? 0)));
  return (
    <table aria-label={label} className={`figures-table ${styles.table}`}>
      <thead>
        <tr>
          <th scope="col">Group</th>
          <th scope="col">Trades</th>
          <th scope="col">Win rate</th>
          <th scope="col">Average a trade</th>
          <th scope="col">Total</th>
          <th scope="col" title="Profit factor">
            PF
          </th>
          <th scope="col">How sure</th>
        </tr>
      </thead>
      <tbody>
        {groups.map((group, place) => {
          const { key, trades, winRate, average, total, profitFactor } = group;
          const mean = average ?? 0;
          // Halved, so a bar takes at most half of the room, and the sign is told by the class
          // instead. With averages of 40 and -20, widest is 40 and the shares are 0.5 and 0.25.
          const share = Math.abs(mean) / widest / 2;
          return (
            <tr
              key={key}
              tabIndex={0}
              title="Open its trades"
              className={classNames(!group.reliable && styles.thin)}
              onClick={() => onOpen(place)}
              onKeyDown={({ key }) => key === 'Enter' && onOpen(place)}
            >
              <th scope="row">{key}</th>
              <td>{formatNumber(trades.length)}</td>
              <td>{winRate === null ? <span className="none">—</span> : formatPercent(winRate)}</td>
              <td className={styles.average}>
                <i className={classNames(mean < 0 && styles.loss)} style={{ '--share': share }} />
                <span className={pnlClass(mean)}>{format(mean)}</span>
              </td>
              <td className={pnlClass(total)}>{format(total)}</td>
              <td>{profitFactor === null ? <span className="none">—</span> : formatRatio(profitFactor)}</td>
              <td>
                <HowSure group={group} />
              </td>
            </tr>
          );
        })}
      </tbody>
    </table>
  );
}

/**
 * Sureness is shown only for a reliable group, so a score from too little data isn't given a
 * verdict. For the rest, oneYear has its own text, and any other reason reads as few trades.
 */
function HowSure({ group: { reliable, thin, score } }: { group: EdgeGroup }) {
  if (reliable) return <SurenessBadge score={score} />;
  if (thin !== 'oneYear') return <span className="badge faint">Few trades</span>;
  return (
    <span
      className="badge faint"
      title="Trades mostly from one year: one of each month isn't a seasonal pattern yet, so it stays neutral."
    >
      Mostly one year
    </span>
  );
}
