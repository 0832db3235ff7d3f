import type { PageProps } from '../journal/pageProps';
import { useSettingsRecord } from '../kit/useSettingsRecord';
import { Diary } from './diary/Diary';
import { GoalsNotLoaded } from './GoalsNotLoaded';
import styles from './GoalsPage.module.css';
import { GoalsView } from './GoalsView';
import { goalRecord } from './goalRecord';
import { useGoalContext } from './useGoalContext';

/** The goals, measured over the whole journal whatever the filter says; the diary under them follows it. */
export function GoalsPage(props: PageProps) {
  const { allTrades, dayPopup } = props;
  const goals = useSettingsRecord(goalRecord);
  const context = useGoalContext(props);
  if (!allTrades || !context || goals.isWaiting) return null;

  return (
    <div className={styles.page}>
      {goals.value ? (
        <GoalsView
          goals={goals.value}
          onChange={goals.change}
          trades={allTrades}
          context={context}
          dayPopup={dayPopup}
        />
      ) : (
        <GoalsNotLoaded onRetry={goals.reload} />
      )}
      <Diary trades={props.tradesAnyDate} dateFilter={props.filter.date} dayPopup={dayPopup} />
    </div>
  );
}
