/*
 * Shows which account earned the most by trading and which the least, as buttons that open the
 * account, with the best and worst day of the combined trading below. The accounts are ranked here
 * from the reports, while the two days come ready from the overview. Both props must therefore
 * describe the same set of accounts.
 */
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { PropOverview } from '../../../shared/prop/propOverview';
import { formatCurrency, formatDay } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { signed } from '../../journal/signed';
import { classNames } from '../../kit/styles/classNames';
import { stage } from '../accountTexts';
import styles from './ExtremesCard.module.css';

type ExtremesCardProps = {
  overview: PropOverview;
  reports: readonly PropAccountReport[];
  onOpen: (report: PropAccountReport) => void;
};

/** The accounts that made and lost the most by trading. */
export function ExtremesCard({ overview, reports, onOpen }: ExtremesCardProps) {
  // The line with the days needs both of them and is left out if either is missing.
  const { bestDay, worstDay } = overview.trading;
  return (
    <section aria-label="Best and worst account" className={classNames('card pane', styles.extremes)}>
      <header>
        <h2>Best & worst account</h2>
      </header>
      <div className={styles.pair}>
        {bestAndWorst(reports).map(({ kicker, report }) => {
          const { netPnl } = report.status.trading;
          return (
            <button
              key={kicker}
              type="button"
              title={`Open ${report.displayName}`}
              className={styles.account}
              onClick={() => onOpen(report)}
            >
              <span className="muted">{kicker}</span>
              <b className={classNames('figure', pnlClass(netPnl))}>{signed(netPnl, formatCurrency)}</b>
              <span className="muted small">
                {report.displayName} · {stage(report)}
              </span>
            </button>
          );
        })}
      </div>
      {bestDay && worstDay && (
        <p className="muted small">
          Best day <span className="pnl-positive">{formatCurrency(bestDay.pnl)}</span> ({formatDay(bestDay.day)}) ·
          worst <span className={pnlClass(worstDay.pnl)}>{formatCurrency(worstDay.pnl)}</span> (
          {formatDay(worstDay.day)})
        </p>
      )}
    </section>
  );
}

function bestAndWorst(reports: readonly PropAccountReport[]): { kicker: string; report: PropAccountReport }[] {
  // Sorting a copy leaves the caller's readonly array in its order. Results of 120, -50 and 300
  // rank as 300, 120, -50, so the first is the best and the last the worst; of equal ones the
  // earlier report stays ahead.
  const ranked = reports.toSorted((a, b) => b.status.trading.netPnl - a.status.trading.netPnl);
  const [best, worst] = [ranked[0], ranked.at(-1)];
  // Both are undefined without reports, and the card then shows no buttons.
  if (!best || !worst) return [];
  // A single account would be best and worst at once, so it appears one time under a neutral
  // label.
  if (ranked.length === 1) return [{ kicker: 'Account', report: best }];
  return [
    { kicker: 'Best', report: best },
    { kicker: 'Worst', report: worst },
  ];
}
