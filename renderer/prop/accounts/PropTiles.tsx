/*
 * Draws each account of a group as one button with its name, verdict, profit and room left, and
 * hands the account to onOpen on a click. The tile and its badge both ask verdictOf, so the tile's
 * colour class agrees with the badge. Amounts come from the report's status, the meters from
 * RoomLeft and dailyFill.
 */
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import { formatCurrency } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { CutText } from '../../kit/rows/CutText';
import { classNames } from '../../kit/styles/classNames';
import { MODE_LABEL, shortSize, stage, subtitle } from '../accountTexts';
import { Meter } from '../Meter';
import { spentTone } from '../report/KeyFigures';
import { reportKey } from '../reportKey';
import { dailyFill } from '../rooms';
import { VerdictBadge } from '../VerdictBadge';
import { verdictOf } from '../verdict';
import styles from './PropTiles.module.css';
import { RoomLeft } from './RoomLeft';

type PropTilesProps = { list: readonly PropAccountReport[]; onOpen: (report: PropAccountReport) => void };

/** The accounts of one group, small and side by side. */
export function PropTiles({ list, onOpen }: PropTilesProps) {
  return (
    <div className={styles.tiles}>
      {list.map((report) => {
        // Without a tone the tile gets no extra class; otherwise the tone's name is looked up in
        // this module's own styles.
        const { tone } = verdictOf(report);
        // A missing daily leaves out the whole Today line, so its meter and amount need no
        // fallback.
        const { profit, daily } = report.status;
        // Stage, size and mode are written on the tile, while the firm's name appears only in the
        // hover text from subtitle.
        const { size, drawdownMode } = report.rules;
        return (
          <button
            key={reportKey(report)}
            type="button"
            className={classNames('card', styles.tile, tone && styles[tone])}
            onClick={() => onOpen(report)}
          >
            <span className={styles.head}>
              <b>
                <CutText>{report.displayName}</CutText>
              </b>
              <VerdictBadge report={report} />
            </span>
            <span className="muted small" title={subtitle(report)}>
              {[stage(report), shortSize(size), MODE_LABEL[drawdownMode]].join(' · ')}
            </span>
            <b className={classNames('figure', pnlClass(profit))}>{formatCurrency(profit)}</b>
            <span className={styles.room}>
              <span className="muted">Room</span>
              <RoomLeft report={report} />
            </span>
            {daily && (
              <span className={styles.room}>
                <span className="muted">Today</span>
                <Meter label="Daily room left" {...dailyFill(daily)} />
                <span className={classNames('number', spentTone(daily.room))}>{formatCurrency(daily.room)}</span>
              </span>
            )}
          </button>
        );
      })}
    </div>
  );
}
