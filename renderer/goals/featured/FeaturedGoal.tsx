/*
 * Shows one goal at full size, from two calculations over the same goal, trades and context: the
 * progress says what has been reached, the pace what should have been reached by now. The
 * headline, the badge and the bar's filling come from the progress; the mark on the bar, the chart
 * and the tiles come from the pace. A period of a single day leaves out all that compares the
 * result with an even pace, but keeps the tiles.
 */
import { useMemo } from 'react';
import { goalPace } from '../../../shared/goals/goalPace';
import { goalProgress } from '../../../shared/goals/goalProgress';
import { clamp } from '../../../shared/goals/goalStatus';
import { goalMoney, goalTitle, signedMoney } from '../../../shared/goals/goalTexts';
import { wholePercent } from '../../../shared/values/format';
import { pnlClass } from '../../journal/pnlClass';
import { ProgressBar } from '../../kit/messages/ProgressBar';
import { classNames } from '../../kit/styles/classNames';
import { notCounted } from '../progressTexts';
import { StatusBadge } from '../StatusBadge';
import type { ShownGoalProps } from '../shownGoal';
import styles from './FeaturedGoal.module.css';
import { FigureTiles } from './FigureTiles';
import { PaceChart } from './PaceChart';
import { periodLabel } from './periodLabel';

/** One profit goal in full: where it stands, where it should stand, and what is still needed. */
export function FeaturedGoal(props: ShownGoalProps) {
  // The props stay whole as well, because PaceChart takes all of them along with the pace.
  const { goal, trades, context } = props;
  const progress = useMemo(() => goalProgress(goal, trades, context), [goal, trades, context]);
  const pace = useMemo(() => goalPace(goal, trades, context), [goal, trades, context]);
  const { target } = goal;
  const leftOut = notCounted(progress);
  const title = goalTitle(goal, context.today);
  const { dayNumber, totalDays } = pace;
  // A goal without a current value yet is shown as standing at zero.
  const current = progress.current ?? 0;
  // Hides the day badge, the mark on the bar, the expected sum and the chart together, as a single
  // day has no course to compare.
  const hasPace = totalDays > 1;
  // One text for two places, the tooltip of the mark and the line under the bar, so that they
  // can't differ.
  const expected = `Expected by today: ${goalMoney(goal, pace.expected)}`;

  // The day badge also waits until the period has begun. The mark stands at the expected share of
  // the target: 500 expected of 2,000 puts it at 25%, whatever the bar's own filling is.
  return (
    <section aria-label={`${title} progress`} data-find="goals:hero" className={classNames('card', styles.featured)}>
      <header>
        <h2>
          {title} <span className="muted">· {periodLabel(goal, pace, context.today)}</span>
        </h2>
        <StatusBadge progress={progress} />
        {hasPace && context.today >= pace.from && (
          <span className="badge">
            Day {dayNumber} of {totalDays}
          </span>
        )}
      </header>
      <p className={styles.sum}>
        <b className={`headline ${pnlClass(current)}`}>{signedMoney(goal, current)}</b>
        <span className="muted">of {goalMoney(goal, target)}</span>
        {leftOut && <span className="small muted">{leftOut}</span>}
      </p>
      <ProgressBar
        percent={Math.round(progress.fraction * 100)}
        label={title}
        tone={progress.reached ? 'gain' : undefined}
      >
        {hasPace && <i style={{ left: `${clamp(pace.expected / target) * 100}%` }} title={expected} />}
      </ProgressBar>
      <p className={`small muted ${styles.under}`}>
        <span>{wholePercent(progress.fraction)} complete</span>
        {hasPace && <span>{expected}</span>}
        <span>{goalMoney(goal, target)}</span>
      </p>
      {hasPace && <PaceChart {...props} pace={pace} />}
      <FigureTiles goal={goal} pace={pace} />
    </section>
  );
}
