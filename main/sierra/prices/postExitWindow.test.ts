/*
 * Checks that tracking after an exit ends at the limit in minutes or at the start of the next
 * trading day, whichever comes first, with the settings stored in a test journal.
 */
import { expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { setPostExitSettings, setTradingDay } from '../../store/settings';
import { openTestJournal } from '../../store/testJournal';
import { postExitWindow } from './postExitWindow';

const at = (clock: string) => Date.parse(`2024-06-03T${clock}Z`);

it.each([
  { capMinutes: 60, exit: '15:30:00', until: '16:30:00', capEnds: true },
  { capMinutes: 60, exit: '16:30:00', until: '17:00:00', capEnds: false },
  { capMinutes: 0, exit: '15:30:00', until: '17:00:00', capEnds: false },
])(
  'follows an exit at $exit until $until with a limit of $capMinutes minutes',
  ({ capMinutes, exit, until, capEnds }) => {
    const journal = openTestJournal();
    // The day turns at 17:00 UTC here: 16:30 plus 60 minutes would be 17:30, so the day's end
    // wins, and 0 minutes set no limit.
    setTradingDay(journal, { ...DEFAULT_TRADING_DAY, startMinute: 17 * 60, platformZone: 'UTC' });
    setPostExitSettings(journal, { capMinutes });
    expect(postExitWindow(journal)(at(exit))).toEqual({ until: at(until), capEnds });
    journal.close();
  },
);
