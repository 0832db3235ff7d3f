/*
 * Sorts the counted trades into sessions or equal time ranges and shows the results of each in a
 * table. The saved table settings choose between the two and set the ranges; the rows then feed
 * the table, and the same rows in the same order become the groups that a click opens. In session
 * mode a right-click opens a dialog for that session's times, and saving changes the stored list,
 * from which the rows are worked out anew.
 */
import { memo, useMemo, useState } from 'react';
import { type TimeRow, timeRows } from '../../../shared/stats/timeRows';
import { type SessionTime, usualTimesOf } from '../../../shared/time/sessionTimes';
import { activePlatformZone } from '../../../shared/time/tradingDay';
import { group } from '../../../shared/trades/tradeGroup';
import { clock } from '../../../shared/values/format';
import { NO_RISK } from '../../journal/noRisk';
import { useResultUnit } from '../../journal/resultUnit';
import { SessionTimeDialog } from '../../journal/sessionTimes/SessionTimeDialog';
import { sessionTimesRecord } from '../../journal/sessionTimes/sessionTimesRecord';
import { usualSessions } from '../../journal/sessionTimes/usualSessions';
import { ChartBox } from '../../kit/charts/ChartBox';
import { usePersistentState } from '../../kit/preferences/preferences';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import type { ChartPaneProps } from '../charts/chartPanes';
import { TIMES_NOTE } from '../charts/timesNote';
import { type NamedRow, ResultsTable } from './ResultsTable';
import { TimeTableToolbar } from './TimeTableToolbar';
import { timeBuckets } from './timeBuckets';
import { DEFAULT_TABLE, isTableSettings } from './timeTableSettings';

const HINT = `Stats for the trades entered in each session or time range. Session times are in your platform's time and can be changed in Settings → General → Dates & calendar, or by right-clicking a session. Until you change them, trades are sorted by New York time. Trades outside every session are under Other times. Click a row to see its trades. ${TIMES_NOTE}`;

export const TimeRangeTable = memo(function TimeRangeTable({ title, counted, show }: ChartPaneProps) {
  const { value } = useResultUnit();
  const [settings, setSettings] = usePersistentState('ui.dashboardTimeTable', DEFAULT_TABLE, isTableSettings);
  const { mode, width, start, end, showEmpty } = settings;
  const bySession = mode === 'sessions';
  const { value: known, change } = useSettingsRecord(sessionTimesRecord);
  // Kept in state so that the array stays the same between renders; a new one each time would make
  // the rows be worked out again.
  const [usual] = useState(usualSessions);
  const sessions = known ?? usual;
  // The place of the session being edited, null when no dialog is open.
  const [editedAt, setEditedAt] = useState<number | null>(null);
  // A place of -1 finds nothing, so with no session chosen, or no stored list yet, this is
  // undefined and the dialog stays closed.
  const edited = known?.[editedAt ?? -1];

  const rows = useMemo(() => {
    // Start and end are multiplied by 60 for the buckets: 9 and 16 go in as 540 and 960.
    const ranges = bySession ? sessions : timeBuckets(width, start * 60, end * 60);
    const all = timeRows(counted, ranges, value, bySession);
    // Empty sessions always stay. The place of a row is used as an index into the stored sessions,
    // and leaving one out would shift those after it. Time ranges have no such tie and may be
    // dropped.
    return bySession || showEmpty ? all : all.filter(({ trades }) => trades.length > 0);
  }, [counted, bySession, sessions, width, start, end, showEmpty, value]);

  const named = rows.map((row, place): NamedRow => {
    const cells = { ...row, key: rowLabel(row), name: rowName(row) };
    // Time ranges and the row for other times have no session behind them, so they get no
    // right-click.
    if (!bySession || row.other) return cells;
    return {
      ...cells,
      title: "Right-click to change this session's times",
      onContextMenu(event) {
        // Keeps the usual context menu from opening over the dialog.
        event.preventDefault();
        // Before the journal's own list is known, a save would put the usual one in its place.
        if (known) setEditedAt(place);
      },
    };
  });
  // Passes all rows, empty ones included, so that the place from the table also fits the list of
  // groups.
  const open = (place: number) =>
    show(
      title,
      'range',
      rows.map((row) => group(rowLabel(row), row.trades)),
      place,
    );

  return (
    <ChartBox title={title} hint={HINT} toolbar={<TimeTableToolbar settings={settings} onChange={setSettings} />}>
      <ResultsTable
        withBreakeven
        head={bySession ? 'Session' : 'Time range'}
        rows={named}
        empty={counted.length === 0 ? NO_RISK : 'No trades in these hours.'}
        onOpen={open}
      />
      {known && edited && (
        <SessionTimeDialog
          session={edited}
          fallback={usualTimesOf(edited, Date.now(), activePlatformZone())}
          others={known.filter((other) => other !== edited)}
          onSave={(next) => {
            // Closes the dialog at once. The function below still sees the place from this render,
            // as setting state doesn't change it here.
            setEditedAt(null);
            // Works on the list as it is when the change is applied, not on the one last rendered,
            // and replaces only the edited place.
            void change((now) => now.map((session, place) => (place === editedAt ? next : session)));
          }}
          onClose={() => setEditedAt(null)}
        />
      )}
    </ChartBox>
  );
});

function rangeText({ from, to }: SessionTime): string {
  return `${clock(from)}–${clock(to)}`;
}

/**
 * Plain text, since it serves both as the row's key and as the title of its group. A range without
 * a name is known by its times alone.
 */
function rowLabel({ range, other }: TimeRow): string {
  if (other) return range.label;
  return range.label ? `${range.label} (${rangeText(range)})` : rangeText(range);
}

/**
 * The same wording as the label, but with the times of a named session muted instead of in
 * brackets.
 */
function rowName({ range, other }: TimeRow) {
  if (other) return range.label;
  if (!range.label) return rangeText(range);
  return (
    <>
      {range.label} <span className="muted">{rangeText(range)}</span>
    </>
  );
}
