/*
 * Lists the written days and weeks of the filter's period, with a search over them. Entries are
 * made in two memoized steps: the period and the tag setting decide what is listed and by which
 * text it is found, then the search words narrow that list, so typing doesn't repeat the first
 * step. Rows are drawn by index into the narrowed list, and each looks its trades up in a map by
 * day. Opening, deleting and asking are all handled here, and the cards only report what was
 * pressed.
 */
import { BookOpen } from 'lucide-react';
import { useMemo, useState } from 'react';
import { tradesByDay } from '../../../shared/stats/tradesByDay';
import type { SessionSummary, WeeklyNote } from '../../../shared/trades/sessions';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { DateFilter } from '../../../shared/trades/tradeFilter';
import { matches, searchWords } from '../../../shared/values/matches';
import { useDayPopups } from '../../calendar/sessions/useDayPopups';
import { useSessionDeletion } from '../../calendar/sessions/useSessionDeletion';
import { dateBounds } from '../../journal/filter/period';
import { useJournal } from '../../journal/journal';
import type { Loaded } from '../../kit/background/useLoaded';
import { TickLine } from '../../kit/choices/TickLine';
import { useDisplay } from '../../kit/display/DisplayProvider';
import { SearchField } from '../../kit/fields/SearchField';
import { EmptyState } from '../../kit/messages/EmptyState';
import { PageNotLoaded } from '../../kit/messages/PageNotLoaded';
import { isBoolean, usePersistentState } from '../../kit/preferences/preferences';
import { RowsInView } from '../../kit/rows/RowsInView';
import { classNames } from '../../kit/styles/classNames';
import { DayCard } from './DayCard';
import styles from './Diary.module.css';
import { diaryEntries } from './diaryEntries';
import { WeekCard } from './WeekCard';

type DiaryProps = {
  /** What was written, or couldn't be read. */
  diary: Loaded<{ days: SessionSummary[]; weeks: WeeklyNote[] }>;
  /** What passes the filter without its period; null while it loads. */
  trades: readonly StoredTrade[] | null;
  /**
   * Needed apart from the trades, which come without the period applied; here it limits the
   * entries and not the trades.
   */
  dateFilter: DateFilter;
};

/**
 * One shared array, so that a day without trades gets the same reference in every render. A fresh
 * [] would make the memoized figures in PeriodNumbers count again each time.
 */
const NO_TRADES: readonly StoredTrade[] = [];
const ENTRY_HEIGHT = 97;

/** Everything written about days and weeks in the filter's period, newest first. */
export function Diary({ diary, trades, dateFilter }: DiaryProps) {
  const { tagGroups } = useJournal();
  const { weekStart } = useDisplay();
  const [search, setSearch] = useState('');
  // Kept under this key between visits, unlike the search; another key would lose the stored
  // choice.
  const [includeTags, setIncludeTags] = usePersistentState('ui.diaryIncludeTags', false, isBoolean);
  // The day whose card shows the delete question, or null. Since it is a single value, asking
  // about one day withdraws the question from another.
  const [asked, setAsked] = useState<string | null>(null);

  // The fallback is needed because this hook also runs while trades is null, ahead of the early
  // return further down.
  const byDay = useMemo(() => tradesByDay(trades ?? NO_TRADES), [trades]);
  // Has to come before the deletion hook, which takes readNotedDays from it.
  const { openSession, openWeek, readNotedDays, popup } = useDayPopups(byDay, diary.reload);
  const { remove, notice } = useSessionDeletion(readNotedDays);

  // Flattens the tags of all groups into one map from id to name. It stays null until the groups
  // are there, and DayCard then draws no items.
  const tagNames = useMemo(
    () => tagGroups && new Map(tagGroups.flatMap(({ tags }) => tags.map(({ id, name }) => [id, name]))),
    [tagGroups],
  );
  const entries = useMemo(() => {
    if (!diary.value) return [];
    // Until the names are loaded an empty map stands in, so days are found by their notes alone;
    // the entries are built again once tagNames changes.
    const query = { ...dateBounds(dateFilter, weekStart), includeTags, tagNames: tagNames ?? new Map() };
    return diaryEntries(diary.value.days, diary.value.weeks, query, weekStart);
  }, [diary.value, dateFilter, weekStart, includeTags, tagNames]);
  const found = useMemo(() => {
    // An empty search has no words and keeps every entry.
    const words = searchWords(search);
    return entries.filter(({ text }) => matches(text, words));
  }, [entries, search]);
  // Must keep the order and length of `found`, because RowsInView gets these keys while `draw`
  // reads `found` by index.
  const keys = useMemo(() => found.map(({ key }) => key), [found]);

  // Stands after all the hooks, since React needs the same hooks to run in every render.
  if (!trades) return null;

  const draw = (index: number) => {
    const entry = found[index];
    if (!entry) return null;
    // A week's card gets the whole map, as it gathers the trades of several days itself; a day's
    // card gets just its own.
    if (entry.kind === 'week') {
      return <WeekCard note={entry.week} days={byDay} onOpen={() => openWeek(entry.week.week)} />;
    }
    const { day } = entry.day;
    return (
      <DayCard
        session={entry.day}
        trades={byDay.get(day) ?? NO_TRADES}
        tagNames={tagNames}
        onOpen={() => openSession(day)}
        isAsking={asked === day}
        onAsk={(asks) => setAsked(asks ? day : null)}
        onDelete={() => {
          // The question closes right away, without waiting for the outcome of the removal.
          setAsked(null);
          remove(day);
        }}
      />
    );
  };

  // A missing diary.value is checked before the number of entries, so a diary that couldn't be
  // read offers a retry instead of claiming that nothing was written.
  return (
    <section
      aria-label="Diary"
      data-find="goals:diary"
      className={classNames('part', search !== '' && styles.searched)}
    >
      <header>
        <h2>Diary</h2>
        <div className="tools">
          <TickLine checked={includeTags} onChange={setIncludeTags} className="muted">
            Include bias and checklist
          </TickLine>
          <SearchField
            label="Search the diary"
            placeholder="Search notes…"
            value={search}
            onChange={setSearch}
            className={styles.search}
          />
        </div>
      </header>
      <div className={classNames('card', styles.list)}>
        {diary.value ? (
          found.length > 0 ? (
            <RowsInView keys={keys} rowHeight={ENTRY_HEIGHT}>
              {draw}
            </RowsInView>
          ) : (
            <NothingFound search={search.trim()} />
          )
        ) : (
          <PageNotLoaded title="Your diary couldn’t be loaded" onRetry={diary.reload} />
        )}
      </div>
      {notice}
      {popup}
    </section>
  );
}

/**
 * The search arrives trimmed: one made of blanks alone gets the message about an empty period, not
 * one that quotes nothing.
 */
function NothingFound({ search }: { search: string }) {
  if (search !== '') return <EmptyState icon={BookOpen} title={`Nothing in this period matches “${search}”.`} />;
  return (
    <EmptyState icon={BookOpen} title="No diary entries in this period.">
      Click a day on the Calendar to write its session, or a week's total for weekly notes.
    </EmptyState>
  );
}
