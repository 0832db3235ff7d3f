/*
 * Puts together the report of one account: a header with the verdict, the figures and gauges, and
 * below them a chart and details that can be folded away. The parts get the same report and read
 * it for themselves. The card works out the tone, the journey to a partner account and whether a
 * move to funded is offered. What the user does goes up through callbacks, and whether the card is
 * open is decided by its parent.
 */
import { ArrowRight, ChevronDown, ChevronUp } from 'lucide-react';
import { type ReactNode, useId } from 'react';
import type { PropAccountReport } from '../../../shared/prop/propAccountReports';
import type { DrawdownMode } from '../../../shared/prop/propRules';
import { Button } from '../../kit/buttons/Button';
import { IconButton } from '../../kit/buttons/IconButton';
import { classNames } from '../../kit/styles/classNames';
import type { ShowTrades } from '../../trades/windows/useTradesWindow';
import { firmName, MODE_LABEL, shortSize, stage } from '../accountTexts';
import { reportKey } from '../reportKey';
import { VerdictBadge } from '../VerdictBadge';
import { verdictOf } from '../verdict';
import { BalanceChart } from './BalanceChart';
import { Details } from './Details';
import { Gauges } from './Gauges';
import { JourneyStrip } from './JourneyStrip';
import { JourneyTable } from './JourneyTable';
import { journeyOf } from './journeyOf';
import { KeptNote } from './KeptNote';
import { KeyFigures } from './KeyFigures';
import { NextPayout } from './NextPayout';
import styles from './PropCard.module.css';

/** What a card needs of its page. */
export type PropCardActions = {
  /** Every account, shown or not: the card looks for its partner among them. */
  reports: readonly PropAccountReport[];
  /**
   * Called with the evaluation, both to link a funded account for the first time and to change the
   * one already linked.
   */
  onMoveToFunded: (evaluation: PropAccountReport) => void;
  /**
   * Handed to KeptNote, which calls it once the removal has succeeded; the card does not drop the
   * report itself.
   */
  onRemoved: () => void;
  onShowTrades: ShowTrades;
};

type PropCardProps = PropCardActions & {
  report: PropAccountReport;
  /** A box of the page; or all of a window or panel, which scrolls. */
  variant: 'box' | 'whole';
  /** A box shows its chart and details only while it is open. */
  open?: boolean;
  /**
   * Without it the header has no fold button.
   */
  onToggle?: () => void;
  /** Buttons of what the card stands in. */
  actions?: ReactNode;
};

/**
 * Explains the mode set in the rules, not the present state of the threshold. It is shown at the
 * foot of the details.
 */
const MODE_NOTE: Record<DrawdownMode, string> = {
  eod: 'End of day: the threshold trails the closing balance; open losses during the day still count against it.',
  static: 'Static: the threshold stays at the starting balance less the drawdown; open losses count against it.',
  intraday: 'Intraday: the threshold trails the highest balance, open profit included.',
};

/** The full report of one prop account. */
export function PropCard(props: PropCardProps) {
  // open falls back to true, so a window or panel that passes neither open nor onToggle shows the
  // whole report.
  const { report, reports, variant, open = true, onToggle, onMoveToFunded, onRemoved, onShowTrades, actions } = props;
  const { rules, status, kept } = report;
  // Ties the fold button to the details through aria-controls. The outer element stays in place
  // while folded, so the id keeps its target, but its content is unmounted: the chart is built
  // anew at the next opening.
  const detailsId = useId();
  // A verdict may come without a tone, and the card then gets no tone class.
  const { tone } = verdictOf(report);
  // An evaluation has a journey as soon as its rules name a funded account, even if that account
  // is gone. It then shows the strip with a Change button, and the prompt to move is left out.
  const journey = journeyOf(report, reports);
  // A move is for a live evaluation that has passed on some day or is ready now. A breach rules it
  // out even after a pass: with both passedDay and breachDay set, this is false.
  const canMove =
    rules.phase === 'evaluation' && !kept && status.breachDay === null && (status.passedDay !== null || status.ready);

  return (
    <article
      aria-label={report.displayName}
      className={classNames(styles.report, variant === 'box' ? styles.box : styles.whole, tone && styles[tone])}
    >
      <header className="popup-head">
        <div>
          <h2>{report.displayName}</h2>
          <span className="muted small">
            {[firmName(report), shortSize(rules.size), stage(report), MODE_LABEL[rules.drawdownMode]].join(' · ')}
          </span>
        </div>
        <VerdictBadge report={report} />
        {onToggle && (
          <IconButton
            icon={open ? ChevronUp : ChevronDown}
            label={open ? 'Hide chart and details' : 'Show chart and details'}
            aria-expanded={open}
            aria-description={report.displayName}
            aria-controls={detailsId}
            onClick={onToggle}
          />
        )}
        {actions}
      </header>
      {/* Another account begins at its top, with no question open. */}
      <div key={reportKey(report)} className={styles.body}>
        {kept && <KeptNote kept={kept} onRemoved={onRemoved} />}
        <KeyFigures report={report} />
        <Gauges report={report} />
        <NextPayout report={report} />
        {journey && (
          <JourneyStrip
            journey={journey}
            onChange={rules.phase === 'evaluation' && !kept ? () => onMoveToFunded(report) : undefined}
          />
        )}
        {!journey && canMove && (
          <p className={styles.prompt}>
            Passed — link the funded account it became.
            <Button kind="primary" onClick={() => onMoveToFunded(report)}>
              Move to funded
              <ArrowRight aria-hidden />
            </Button>
          </p>
        )}
        <div id={detailsId} hidden={!open} className={styles.details}>
          {open && (
            <>
              <BalanceChart report={report} onShowTrades={onShowTrades} />
              <Details report={report} />
              {journey && <JourneyTable journey={journey.figures} />}
              <p className="muted small">
                {MODE_NOTE[rules.drawdownMode]} Open profit and loss inside a trade come from its MFE / MAE, so they are
                estimates; {rules.firm || 'the firm'}'s own figures are the ones that count.
              </p>
            </>
          )}
        </div>
      </div>
    </article>
  );
}
