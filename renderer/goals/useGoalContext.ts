import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import type { GoalContext } from '../../shared/goals/goalStatus';
import { propAccountReports } from '../../shared/prop/propAccountReports';
import { type PropEvent, propEvents } from '../../shared/prop/propEvents';
import type { StoredTrade } from '../../shared/trades/trade';
import type { PageProps } from '../journal/pageProps';
import { useDisplay } from '../kit/display/DisplayProvider';
import { useLoaded } from '../kit/useLoaded';

/** What the goals are measured with besides the trades; null until all of it is there. */
export function useGoalContext({ allTrades, today, dayPopup }: PageProps): GoalContext | null {
  const { weekStart } = useDisplay();
  const { rMode, tagGroups } = dayPopup;
  const { value: records } = useLoaded(readRecords, []);
  const events = useMemo(() => eventsOf(records, allTrades, today), [records, allTrades, today]);
  return useMemo(() => {
    if (!records) return null;
    const { diaryDays, checklists } = records;
    return { today, weekStart, rMode, checklists: tagGroups ?? checklists, diaryDays, propEvents: events };
  }, [records, events, today, weekStart, rMode, tagGroups]);
}

type Records = Awaited<ReturnType<typeof readRecords>>;

/** What can't be read counts as nothing: the goals that don't need it still stand. */
async function readRecords() {
  const [days, accounts, kept, checklists] = await Promise.all([
    orNone(kestrune.listDiary().then((diary) => diary.days)),
    orNone(kestrune.getCommissionSetup().then((setup) => setup.accounts)),
    orNone(kestrune.listPropReports()),
    orNone(kestrune.listTagGroups()),
  ]);
  const written = days.filter(({ notes, tags }) => notes.trim() !== '' || tags.length > 0);
  return { diaryDays: new Set(written.map(({ day }) => day)), accounts, kept, checklists };
}

function orNone<Item>(list: Promise<Item[]>): Promise<Item[]> {
  return list.catch(() => []);
}

function eventsOf(records: Records | null, trades: readonly StoredTrade[] | null, today: string): PropEvent[] {
  if (!records || !trades) return [];
  return propEvents(propAccountReports(records.accounts, records.kept, trades, today));
}
