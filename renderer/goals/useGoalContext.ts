import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import type { GoalContext } from '../../shared/goals/goalStatus';
import { propEvents } from '../../shared/prop/propEvents';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { useDisplay } from '../kit/display/DisplayProvider';
import { useLoaded } from '../kit/useLoaded';
import { usePropReports } from '../prop/usePropReports';

const NO_TRADES: readonly StoredTrade[] = [];

/** What the goals are measured with besides the trades; null until all of it is there. */
export function useGoalContext({ allTrades, today, dayPopup }: PageProps): GoalContext | null {
  const { weekStart } = useDisplay();
  const { rMode, tagGroups } = dayPopup;
  const { value: records } = useLoaded(readRecords, []);
  const prop = usePropReports(allTrades ?? NO_TRADES, today);
  const hasProp = prop.accounts !== null || prop.failed;
  const events = useMemo(() => propEvents(prop.reports), [prop.reports]);
  return useMemo(() => {
    if (!records || !hasProp) return null;
    const { diaryDays, checklists } = records;
    return { today, weekStart, rMode, checklists: tagGroups ?? checklists, diaryDays, propEvents: events };
  }, [records, hasProp, events, today, weekStart, rMode, tagGroups]);
}

/** What can't be read counts as nothing: the goals that don't need it still stand. */
async function readRecords() {
  const [days, checklists] = await Promise.all([
    kestrune.listDiary().then(
      (diary) => diary.days,
      () => [],
    ),
    kestrune.listTagGroups().catch(() => []),
  ]);
  const written = days.filter(({ notes, tags }) => notes.trim() !== '' || tags.length > 0);
  return { diaryDays: new Set(written.map(({ day }) => day)), checklists };
}
