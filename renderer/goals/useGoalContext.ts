import { useMemo } from 'react';
import { kestrune } from '../../bridge/client';
import type { GoalContext } from '../../shared/goals/goalStatus';
import { propEvents } from '../../shared/prop/propEvents';
import type { SessionSummary } from '../../shared/trades/sessions';
import type { StoredTrade } from '../../shared/trades/trade';
import { useJournal } from '../journal/journal';
import type { PageProps } from '../journal/pageProps';
import { useResultUnit } from '../journal/resultUnit';
import { useLookingBackFrom } from '../journal/useToday';
import { useLoaded } from '../kit/background/useLoaded';
import { useDisplay } from '../kit/display/DisplayProvider';
import { usePropReports } from '../prop/usePropReports';

const NO_TRADES: readonly StoredTrade[] = [];

/**
 * What the goals are measured with besides the trades; null until all of it is there. What can't be read counts as
 * nothing: the goals that don't need it still stand.
 */
export function useGoalContext(
  { allTrades, today }: PageProps,
  sessions: readonly SessionSummary[],
): GoalContext | null {
  const { weekStart } = useDisplay();
  const measuredOn = useLookingBackFrom();
  const { rMode } = useResultUnit();
  const { tagGroups } = useJournal();
  const lists = useLoaded(() => kestrune.listTagGroups().catch(() => []), []);
  const prop = usePropReports(allTrades ?? NO_TRADES, today);
  const hasProp = prop.accounts !== null || prop.failed;
  const events = useMemo(() => propEvents(prop.reports), [prop.reports]);
  const diaryDays = useDiaryDays(sessions);
  const checklists = tagGroups ?? lists.value;
  return useMemo(() => {
    if (!checklists || !hasProp) return null;
    return { today: measuredOn, weekStart, rMode, checklists, diaryDays, propEvents: events };
  }, [checklists, hasProp, diaryDays, events, measuredOn, weekStart, rMode]);
}

/** The days that something was written about or ticked on. */
function useDiaryDays(sessions: readonly SessionSummary[]): ReadonlySet<string> {
  // As a text, since the goals are measured anew for another set: not for another word in a note.
  const days = useMemo(() => {
    const written = sessions.filter(({ notes, tags }) => notes.trim() !== '' || tags.length > 0);
    return written.map(({ day }) => day).join();
  }, [sessions]);
  return useMemo(() => new Set(days.split(',')), [days]);
}
