/*
 * Lays out one period in full: a head with the steps to its neighbours, then the figures, two
 * charts, and the days and groups that stand out. It holds no state: the period, the steps and the
 * controls in its head come from the caller. Days and trades picked in its sections open through
 * the one `show` function.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react';
import type { ReactNode } from 'react';
import type { PeriodKind, PeriodSummary } from '../../shared/edge/periodSummaries';
import type { StoredTrade } from '../../shared/trades/trade';
import { group } from '../../shared/trades/tradeGroup';
import { longDate } from '../journal/dateLabels';
import { IconButton } from '../kit/buttons/IconButton';
import type { ShowTrades } from '../trades/windows/useTradesWindow';
import { BestAndWorstDay } from './BestAndWorstDay';
import { DayResults } from './DayResults';
import { PeriodFigures } from './PeriodFigures';
import styles from './PeriodReport.module.css';
import { RunningResult } from './RunningResult';
import { usePeriodTitles } from './usePeriodTitles';
import { WhatWorked } from './WhatWorked';

type PeriodReportProps = {
  kind: PeriodKind;
  period: PeriodSummary;
  /** The whole journal. */
  allTrades: readonly StoredTrade[];
  /** Whether the filter leaves out days of a period. */
  isCut: (key: string) => boolean;
  /** Whether it isn't over yet. */
  isRunning: boolean;
  show: ShowTrades;
  /** Missing where there is no neighbour; `ends` says why. */
  onOlder?: () => void;
  /**
   * Whether a step is given also decides whether its button is enabled. Without one, the button's
   * title changes from "Newer" or "Older" to the matching text of `ends`.
   */
  onNewer?: () => void;
  ends: { oldest: string; newest: string };
  /** Beside its title: they change its width, and stay under the pointer only at its left. */
  choices: ReactNode;
  /** At the right end of its head. */
  tools: ReactNode;
};

/** One month or week in full. */
export function PeriodReport(props: PeriodReportProps) {
  const { kind, period, allTrades, isCut, isRunning, show, onOlder, onNewer, ends, choices, tools } = props;
  // `counted` feeds the running result, while WhatWorked gets both lists. They are not
  // interchangeable, so keep them apart when adding a section.
  const { key, trades, counted, days } = period;
  const title = usePeriodTitles(kind).title(key);
  // Passes every day of the period as a group, along with the index of the one to open. The
  // `trades` inside the callback are that day's own and hide the period's. The best and worst day
  // are found with indexOf, which compares by identity, so they must be the very objects in
  // `days`, not copies.
  const openDay = (place: number) =>
    show(
      'Day',
      'day',
      days.map(({ day, trades }) => group(longDate(day), trades)),
      place,
    );
  return (
    <article aria-label={title} className={`card ${styles.report}`}>
      <header className={styles.head}>
        <IconButton
          icon={ChevronLeft}
          label="Older"
          title={onOlder ? 'Older' : ends.oldest}
          disabled={!onOlder}
          onClick={onOlder}
        />
        <h2 data-kind={kind}>{title}</h2>
        <IconButton
          icon={ChevronRight}
          label="Newer"
          title={onNewer ? 'Newer' : ends.newest}
          disabled={!onNewer}
          onClick={onNewer}
        />
        <div className={styles.choices}>{choices}</div>
        <div className={styles.tools}>{tools}</div>
      </header>
      <PeriodFigures kind={kind} period={period} isCut={isCut} isRunning={isRunning} />
      <div className={styles.halves}>
        <section>
          <h3>Running result</h3>
          <RunningResult title={title} trades={counted} show={show} />
        </section>
        <section>
          <h3>Each day</h3>
          <DayResults title={title} days={days} onOpen={openDay} />
        </section>
      </div>
      <div className={styles.thirds}>
        <BestAndWorstDay best={period.bestDay} worst={period.worstDay} onOpen={(day) => openDay(days.indexOf(day))} />
        <WhatWorked kind={kind} trades={trades} counted={counted} allTrades={allTrades} show={show} />
      </div>
    </article>
  );
}
