/*
 * Brings together what the goals need, the stored goals, the diary's days and the context built
 * from them, and draws nothing until each is there or has failed. The two halves fail apart: goals
 * that can't be loaded give way to a message with a retry, while the diary is still shown below.
 * Goals are measured on `allTrades`, the diary gets `tradesAnyDate` and the date filter
 * separately.
 */
import { kestrune } from '../../bridge/client';
import type { SessionSummary } from '../../shared/trades/sessions';
import { isFilterActive } from '../journal/filter/pageFilter';
import type { PageProps } from '../journal/pageProps';
import { useLoaded } from '../kit/background/useLoaded';
import { PageNotLoaded } from '../kit/messages/PageNotLoaded';
import { useSettingsRecord } from '../kit/preferences/useSettingsRecord';
import { Diary } from './diary/Diary';
import styles from './GoalsPage.module.css';
import { GoalsView } from './GoalsView';
import { goalRecord } from './goalRecord';
import { useGoalContext } from './useGoalContext';

const NO_SESSIONS: readonly SessionSummary[] = [];

/** The goals, measured over the whole journal whatever the filter says; the diary under them follows it. */
export function GoalsPage(props: PageProps) {
  const { allTrades } = props;
  const goals = useSettingsRecord(goalRecord);
  const diary = useLoaded(() => kestrune.listDiary(), []);
  // Called before the early return below, since hooks have to run in the same order on each
  // render. It therefore has to cope with missing trades and sessions, and its result can be
  // empty.
  const context = useGoalContext(props, diary.value?.days ?? NO_SESSIONS);
  // A failed diary doesn't hold the page back: the goals are then measured with no sessions. Goals
  // that failed are no longer waiting, so they pass as well and end in the message below.
  if (!allTrades || !context || goals.isWaiting || !(diary.value || diary.failed)) return null;

  return (
    <div className={styles.page}>
      {goals.value ? (
        <GoalsView
          goals={goals.value}
          onChange={goals.change}
          trades={allTrades}
          context={context}
          plannedFrom={props.today}
          isFiltered={isFilterActive(props.filter)}
        />
      ) : (
        <PageNotLoaded title="Your goals couldn’t be loaded" onRetry={goals.reload} />
      )}
      <Diary diary={diary} trades={props.tradesAnyDate} dateFilter={props.filter.date} />
    </div>
  );
}
