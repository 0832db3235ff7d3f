import { kestrune } from '../../../bridge/client';
import { settingsRecord } from '../../kit/preferences/settingsRecord';
import { longWork } from '../rows/longWork';

/** Most changes are stored at once; a corrected time zone may join trades, and a backup comes before that. */
const SLOW_MS = 500;

/** Shows what takes long, and why a change was refused. */
export const dayChange = longWork<true, string>();

export const tradingDayRecord = settingsRecord(kestrune.getTradingDay, async (day) => {
  dayChange.show({ message: null });
  const slow = setTimeout(() => dayChange.show({ work: true }), SLOW_MS);
  try {
    const answer = await kestrune.setTradingDay(day);
    if (!answer.ok) dayChange.show({ message: answer.message });
    return answer.settings;
  } finally {
    clearTimeout(slow);
    dayChange.show({ work: null });
  }
});
