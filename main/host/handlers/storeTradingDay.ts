import type { TradingDaySettings } from '../../../shared/time/tradingDay';
import { getTradingDay, setTradingDay } from '../../store/settings';
import { applyZoneCorrection, planZoneCorrection, type ZoneCorrection } from '../../store/zoneCorrection/correctZone';
import type { Services } from '../services';
import type { PriceMeasuring, SafetyBackups } from './needs';

/** Stores the trading-day settings; the trades follow a corrected time zone, or it stays as it was. */
export async function storeTradingDay(
  { journal, measureTrades, backUpBeforeChange }: Pick<Services, 'journal'> & PriceMeasuring & SafetyBackups,
  settings: TradingDaySettings,
): Promise<{ ok: true } | { ok: false; message: string }> {
  // Left as it is, "This PC" may have become another zone with the PC: its trades were right where they were made.
  if (settings.platformZone === getTradingDay(journal).platformZone) {
    setTradingDay(journal, settings);
    return { ok: true };
  }
  const plan = () => planZoneCorrection(journal, settings);
  const apply = (correction: ZoneCorrection) => measureTrades(applyZoneCorrection(journal, correction));
  const correction = plan();
  if (correction.twins.length === 0) {
    apply(correction);
    return { ok: true };
  }
  // Trades are joined, which nothing undoes. The trader works on while the safety copy is made.
  const corrected = await backUpBeforeChange(() => apply(plan()));
  if (corrected.ok) return { ok: true };
  return { ok: false, message: `The time zone stays as it was: the backup failed. ${corrected.message}` };
}
