/*
 * Draws the rows for when a trading day starts, on which clock, in which platform zone and how
 * Sundays count. Each row passes set only the field it changes and reads its value from the day
 * prop. Progress and refusals arrive through dayChange, which the record in dayRecords.ts updates
 * while it saves, and both show in the time zone row.
 */
import type { TradingDaySettings } from '../../../shared/time/tradingDay';
import { SettingRow } from '../../kit/rows/SettingRow';
import { ChoiceRow } from '../rows/ChoiceRow';
import { ListRow } from '../rows/ListRow';
import { useLongWork } from '../rows/longWork';
import { SwitchRow } from '../rows/SwitchRow';
import { ZoneOptions } from '../rows/ZoneOptions';
import { dayChange } from './dayRecords';
import { START_TIMES, startHelp, startTimeLabel } from './startTimes';

const START_ZONES: readonly { value: TradingDaySettings['startZone']; label: string }[] = [
  { value: 'market', label: 'New York time' },
  { value: 'platform', label: 'Platform time' },
];

type TradingDayRowsProps = {
  day: TradingDaySettings;
  /**
   * Gets just the changed fields; merging them with the rest is up to the caller.
   */
  set: (fields: Partial<TradingDaySettings>) => void;
};

/** When a trading day starts, and on whose clock. */
export function TradingDayRows({ day, set }: TradingDayRowsProps) {
  // work is set only when a save lasts longer than half a second, and message only when a change
  // is refused, so a quick accepted change shows neither.
  const { work, message } = useLongWork(dayChange);
  // Option values are strings, so 1080 is offered as '1080' and turned back with Number. The
  // labels depend on startZone as well, since 18:00 is marked as the futures day only on New York
  // time.
  return (
    <>
      <ListRow
        label="Trading day starts at"
        help={startHelp(day)}
        options={START_TIMES.map((minute) => ({ value: `${minute}`, label: startTimeLabel(minute, day.startZone) }))}
        value={`${day.startMinute}`}
        onChange={(minute) => set({ startMinute: Number(minute) })}
      />
      <ChoiceRow
        label="Start time is in"
        help="Which clock the start time follows."
        more="New York time follows the exchange. Platform time follows your own clock: with midnight, each trade keeps the date your platform recorded."
        options={START_ZONES}
        value={day.startZone}
        onChange={(startZone) => set({ startZone })}
      />
      <SettingRow
        label="Platform time zone"
        help={work ? 'Correcting your trades…' : 'The time zone your platform records trades in.'}
        error={message}
        more="In Sierra Chart: Global Settings → Time Zone."
      >
        <select
          aria-label="Platform time zone"
          value={day.platformZone}
          onChange={(event) => set({ platformZone: event.target.value })}
        >
          <ZoneOptions />
        </select>
      </SettingRow>
      <SwitchRow
        label="Sunday counts as Monday"
        help="Trades on a Sunday join Monday's trading day instead of making a day of their own."
        checked={day.sundayAsMonday}
        onChange={(sundayAsMonday) => set({ sundayAsMonday })}
      />
    </>
  );
}
