/*
 * Draws one row per account under its group, each a button that opens the account through onOpen.
 * Given a selected key, the list works beside a report: focus alone then opens a row, so the
 * report follows Tab and the arrow keys. moveFocus only shifts the focus; the row's own onFocus
 * does the rest.
 */
import { ChevronRight } from 'lucide-react';
import type { KeyboardEvent } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { classNames } from '../../kit/styles/classNames';
import type { AccountGroup } from '../accountGroups';
import { stage, subtitle } from '../accountTexts';
import { spentTone } from '../report/KeyFigures';
import { reportKey } from '../reportKey';
import { VerdictBadge } from '../VerdictBadge';
import styles from './PropList.module.css';
import { RoomLeft } from './RoomLeft';

type PropListProps = {
  groups: readonly AccountGroup[];
  /** The account shown beside the list, which follows the keyboard. */
  selected?: string;
  onOpen: (report: PropAccountReport) => void;
};

/** A row for each account. */
export function PropList({ groups, selected, onOpen }: PropListProps) {
  // Without a selected key, focus must not open anything, or moving through the rows would open an
  // account at each step.
  const isBeside = selected !== undefined;
  return (
    // biome-ignore lint/a11y/useSemanticElements: no fieldset, as nothing is filled in
    <div role="group" aria-label="Prop accounts" className={classNames('card', styles.list)} onKeyDown={moveFocus}>
      <div aria-hidden className={classNames('muted small', styles.head)}>
        <span>Account</span>
        <span>Stage</span>
        <span>Balance</span>
        <span>Profit</span>
        <span>Room left</span>
        <span>Status</span>
      </div>
      {groups.map(({ title, list }) => (
        <section key={title} aria-label={title}>
          {groups.length > 1 && (
            <h3>
              {title} <span className="muted">{list.length}</span>
            </h3>
          )}
          <ul>
            {list.map((report) => {
              const isSelected = reportKey(report) === selected;
              return (
                <li key={reportKey(report)}>
                  <button
                    type="button"
                    aria-current={isSelected || undefined}
                    className={classNames(styles.row, isSelected && styles.selected)}
                    onClick={() => onOpen(report)}
                    onFocus={isBeside ? () => onOpen(report) : undefined}
                  >
                    <Cells report={report} />
                  </button>
                </li>
              );
            })}
          </ul>
        </section>
      ))}
    </div>
  );
}

function Cells({ report }: { report: PropAccountReport }) {
  const { balance, profit, daily, breachDay } = report.status;
  return (
    <>
      <span className={styles.name} title={`${report.displayName}\n${subtitle(report)}`}>
        <b>{report.displayName}</b>
        <small>
          {breachDay !== null && <span className={styles.breached}>Breached · </span>}
          {subtitle(report)}
        </small>
      </span>
      <span className="muted">{stage(report)}</span>
      <span className="number">{formatCurrency(balance)}</span>
      <span className={classNames('number', pnlClass(profit))}>{formatCurrency(profit)}</span>
      <span className={styles.room}>
        <RoomLeft report={report} />
        {daily && (
          <small
            className={classNames('number', spentTone(daily.room))}
            title="Daily room left: what can still be lost today under the daily loss limit"
          >
            {formatCurrency(daily.room)} today
          </small>
        )}
      </span>
      <span>
        <VerdictBadge report={report} />
      </span>
      <ChevronRight aria-hidden />
    </>
  );
}

/** The up and down arrows lead from row to row, across the groups. */
function moveFocus(event: KeyboardEvent<HTMLElement>): void {
  // Other keys give undefined and are left to the browser, so Tab and Enter work as usual.
  const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
  if (step === undefined) return;
  // The handler sits on the outer list, so this finds the rows of all groups in document order. A
  // step down from the last row of one group lands on the first of the next.
  const rows = [...event.currentTarget.querySelectorAll('button')];
  const place = rows.findIndex((row) => row.matches(':focus'));
  // No focused row gives -1, which must be ruled out first, as -1 + 1 would pick row 0. ArrowUp on
  // row 0 reads rows[-1], and ArrowDown on the last of 5 rows reads rows[5]; both are undefined,
  // so the focus stays.
  const next = place < 0 ? undefined : rows[place + step];
  if (!next) return;
  // Keeps the arrow key from scrolling as well, but only once there is a row to move to.
  event.preventDefault();
  next.focus();
}
