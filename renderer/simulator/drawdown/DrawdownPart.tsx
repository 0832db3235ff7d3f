/*
 * Shows the drawdown section: two threshold fields above a table that sets the falls of the
 * trader's record beside a projection. The record's side is computed while rendering, through
 * dayLog and pathDrawdown, whereas the projection is asked of a worker with the simulated days and
 * the same thresholds. What is typed goes into the stored preferences, and both computations read
 * a settled copy of it. As long as there is no projection to show, a text takes the place of the
 * table.
 */
import { Fragment, type ReactNode, useMemo } from 'react';
import type { SimDays } from '../../../shared/simulator/days/simDays';
import { dayLog } from '../../../shared/simulator/drawdown/dayLog';
import {
  DEFAULT_DRAWDOWN_PREFS,
  DRAWDOWN_PREFS_KEY,
  isDrawdownPrefs,
} from '../../../shared/simulator/drawdown/drawdownPrefs';
import { drawdownRows } from '../../../shared/simulator/drawdown/drawdownRows';
import type { DrawdownProjection } from '../../../shared/simulator/drawdown/drawdownSummary';
import { pathDrawdown } from '../../../shared/simulator/drawdown/pathDrawdown';
import type { SpreadFigures } from '../../../shared/simulator/drawdown/spread';
import { formatCurrency, formatNumber } from '../../../shared/values/format';
import { useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';
import { usePersistentState } from '../../kit/preferences/preferences';
import { classNames } from '../../kit/styles/classNames';
import box from '../Box.module.css';
import { CompareTable, noProjectionText } from '../CompareTable';
import { EdgeSection } from '../EdgeSection';
import { MONEY } from '../fields/numberRange';
import { RangeInput } from '../fields/RangeInput';
import { useSettled, useUnlessEqual } from '../useSettled';
import styles from './DrawdownPart.module.css';
import { type DrawdownQuestion, PROJECTION } from './projection';

/**
 * Made once for the module, so that each render passes the same task to useLatestAnswer. The
 * answer may be null, which is treated like one that hasn't come: the text appears instead of the
 * table.
 */
const SUMMARY = workerTask<DrawdownQuestion, DrawdownProjection | null>(
  () => new Worker(new URL('./drawdown.worker.ts', import.meta.url), { type: 'module' }),
);

type DrawdownPartProps = {
  /** The trader's days, and those of the simulated run. */
  record: SimDays;
  days: SimDays;
  /** Trades that these lack, since the sizing can't take them. */
  withoutRisk: number;
};

/**
 * The ids double as the keys of the stored preferences: a field reads prefs[id] and writes back
 * under the same id, so they must match the names there.
 */
const FIELDS = [
  { id: 'daily', label: 'Daily drawdown threshold' },
  { id: 'max', label: 'Maximum drawdown threshold' },
] as const;

/** How deep the balance falls, in the trader's record and in projections of the simulated days. */
export function DrawdownPart({ record, days, withoutRisk }: DrawdownPartProps) {
  // The fields show these amounts directly, so typing is visible at once, while the figures wait
  // for the settled ones below.
  const [prefs, setPrefs] = usePersistentState(DRAWDOWN_PREFS_KEY, DEFAULT_DRAWDOWN_PREFS, isDrawdownPrefs);
  const { daily, max } = useSettled(prefs);
  // The literal is a new object on every render, and the memos below compare by identity. Without
  // a stable object for equal amounts they would compute again each time.
  const thresholds = useUnlessEqual({ daily, max });

  const log = useMemo(() => dayLog(record), [record]);
  const falls = useMemo(() => pathDrawdown(log, thresholds), [log, thresholds]);
  // Stays the same object until the days or thresholds change, so a mere render doesn't pose a new
  // question.
  const question = useMemo(() => ({ days, thresholds }), [days, thresholds]);
  // The table shows the latest answer even if it isn't current; isCurrent and failed only decide
  // the text shown when there is no projection.
  const { latest, isCurrent, failed } = useLatestAnswer(SUMMARY, { question, about: null });
  const projection = latest?.answer;
  const recordDays = log.closes.length;
  return (
    <EdgeSection
      id="sim-drawdown"
      title="Drawdown analysis"
      note="How deep the falls go, and how often your daily and maximum thresholds are touched or breached."
    >
      <div className={classNames('card', box.box)} data-guide="Drawdown analysis">
        <div className={styles.thresholds}>
          {FIELDS.map(({ id, label }) => (
            <span key={id}>
              <span aria-hidden>{label}</span>
              <RangeInput
                label={label}
                range={MONEY}
                empty="Not watched"
                value={prefs[id]}
                onChange={(amount) => setPrefs((now) => ({ ...now, [id]: amount }))}
              />
            </span>
          ))}
        </div>
        {projection ? (
          <CompareTable
            recordNote={`Your ${formatNumber(recordDays)} trading days in order (your record)`}
            projectionNote={`${formatNumber(PROJECTION.runs)} runs of ${formatNumber(projection.days)} days at random (a projection)`}
            withoutRisk={withoutRisk}
            rows={drawdownRows(falls, recordDays, projection).map((row) => ({
              ...row,
              projection: typeof row.projection === 'string' ? row.projection : spreadCell(row.projection),
            }))}
          />
        ) : (
          <p className={box.empty}>{noProjectionText(isCurrent, failed, 'No trading days to replay.')}</p>
        )}
        <p className="small muted">
          A touch is reaching a threshold at any point, open losses included; a breach is a close at or past it. The
          daily threshold counts from each day’s open, the maximum from the highest close. Open losses come from MAE
          (estimates). These thresholds are for analysis; a prop firm’s own limits are applied under Prop firm.
        </p>
      </div>
    </EdgeSection>
  );
}

/**
 * Lays out one projected cell as three amounts with their names. Rows whose projection is already
 * a text don't come through here.
 */
function spreadCell({ median, p90, worst }: SpreadFigures): ReactNode {
  // The names also serve as React keys, so they have to differ from each other.
  const figures = [
    { name: 'median', value: median, tone: undefined },
    { name: '9 in 10', value: p90, tone: 'gain' },
    { name: 'worst', value: worst, tone: 'fall' },
  ];
  // The dot goes before every figure but the first, so three figures get two dots.
  return figures.map(({ name, value, tone }, place) => (
    <Fragment key={name}>
      {place > 0 && ' · '}
      <span className={styles.figure}>
        <span className={tone}>{formatCurrency(value)}</span> <small>{name}</small>
      </span>
    </Fragment>
  ));
}
