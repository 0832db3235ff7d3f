/*
 * Draws the card for date formats, the trading day, session times and weekends. Formats and week
 * choices are written to the shared display object, while the trading day and the session times
 * are settings records. The two records are linked: the trading day's callback reloads the journal
 * and then the sessions, and the session row needs both values before it can be drawn.
 */
import { kestrune } from '../../../bridge/client';
import { useJournal } from '../../journal/journal';
import { sessionTimesRecord } from '../../journal/sessionTimes/sessionTimesRecord';
import { useShownWeekends } from '../../journal/useShownWeekends';
import { DATE_FORMATS, TIME_FORMATS, WEEK_STARTS } from '../../kit/display/displayPrefs';
import { useDisplayPrefs } from '../../kit/display/useDisplayPrefs';
import { useSettingsRecord } from '../../kit/preferences/useSettingsRecord';
import { SettingsCard } from '../../kit/rows/SettingsCard';
import { ChoiceRow } from '../rows/ChoiceRow';
import { ListRow } from '../rows/ListRow';
import { SwitchRow } from '../rows/SwitchRow';
import { WhenLoaded } from '../rows/WhenLoaded';
import { tradingDayRecord } from './dayRecords';
import { SessionTimesRow } from './SessionTimesRow';
import { TradingDayRows } from './TradingDayRows';

export function DatesCard() {
  const { reloadJournal } = useJournal();
  // Time format, date format, week start and full weeks are fields of this one object, so each
  // change spreads it to keep the others.
  const [display, setDisplay] = useDisplayPrefs();
  // The switch asks the opposite, whether to hide weekends, so the value is negated on the way in
  // and out: switching it on stores false here.
  const [showWeekends, setShowWeekends] = useShownWeekends();
  // Comes before the day record, whose callback reloads this one.
  const sessions = useSettingsRecord(sessionTimesRecord);
  const day = useSettingsRecord(tradingDayRecord, () => {
    reloadJournal();
    // The usual sessions move with the platform's time zone.
    sessions.reload();
  });
  // Stands below all the hooks, since React needs the same hooks to run in the same order on each
  // render. Waiting for both records lets the card appear with its rows in place.
  if (day.isWaiting || sessions.isWaiting) return null;

  // An edited session goes through sessions.change. A reset instead sends null over the bridge and
  // hands the answer to sessions.take, so the usual times come from the other side and aren't
  // worked out here.
  return (
    <SettingsCard title="Dates & calendar">
      <ChoiceRow
        label="Time format"
        help="How times of day are shown."
        options={TIME_FORMATS}
        value={display.timeFormat}
        onChange={(timeFormat) => setDisplay({ ...display, timeFormat })}
      />
      <ListRow
        label="Date format"
        help="How dates are shown in tables and lists."
        options={DATE_FORMATS}
        value={display.dateFormat}
        onChange={(dateFormat) => setDisplay({ ...display, dateFormat })}
      />
      <WhenLoaded record={day}>
        {(settings) => (
          <>
            <TradingDayRows day={settings} set={day.set} />
            <WhenLoaded record={sessions}>
              {(times) => (
                <SessionTimesRow
                  sessions={times}
                  day={settings}
                  change={sessions.change}
                  onReset={async () => sessions.take(await kestrune.setSessionTimes(null))}
                />
              )}
            </WhenLoaded>
          </>
        )}
      </WhenLoaded>
      <ChoiceRow
        label="Week starts on"
        help="For calendars, the week filter and weekly notes."
        more="Weekly notes stay with their week either way."
        options={WEEK_STARTS}
        value={display.weekStart}
        onChange={(weekStart) => setDisplay({ ...display, weekStart })}
      />
      <SwitchRow
        label="Hide weekends in calendars and heatmap"
        help="Weekend trades still count in week totals."
        more="Same as the Weekends switch on the Calendar tab."
        checked={!showWeekends}
        onChange={(hide) => setShowWeekends(!hide)}
      />
      <SwitchRow
        label="Show full weeks in calendars"
        help="Fill the first and last week with the neighbouring months' days."
        checked={display.fullWeeks}
        onChange={(fullWeeks) => setDisplay({ ...display, fullWeeks })}
      />
    </SettingsCard>
  );
}
