import { platformZoneOf, type TradingDaySettings } from '../../../shared/time/tradingDay';
import { PC_ZONE } from '../../../shared/time/zoneTime';
import type { Journal } from '../database';
import { platformZone } from '../platformZone';
import { setTradingDay } from '../settings';
import { fillCopiedStops } from '../trades/copiedStops';
import { forgetTrades } from '../trades/deletedTrades';
import { inTransaction } from '../transaction';
import { findRemovedTwins, findTwins, type Twin } from './findTwins';
import { joinTwins } from './joinTwins';
import { clockMove, movedStudyTrades } from './movedStudyTrades';
import type { MovedTrade } from './movedTrade';
import { storeTimes } from './storeTimes';

export type ZoneCorrection = {
  settings: TradingDaySettings;
  zone: string;
  moved: MovedTrade[];
  /** What came twice because of the wrong clock, and becomes one. */
  twins: Twin[];
};

/** What becomes of the trades when the platform records its times in the zone of these settings. */
export function planZoneCorrection(journal: Journal, settings: TradingDaySettings): ZoneCorrection {
  const zone = platformZoneOf(settings, PC_ZONE);
  const moved = movedStudyTrades(journal, zone);
  return { settings, zone, moved, twins: findTwins(journal, moved) };
}

/**
 * Stores the settings. The companion study reports moments, which its trades show on the platform's clock: they follow
 * it, each from the zone in which it was written, also those removed for good. All other trades keep their times, and so
 * were made at other moments. Answers all that are to be measured anew: the day, too, to whose end each was followed is
 * another one.
 */
export function applyZoneCorrection(journal: Journal, { settings, zone, moved, twins }: ZoneCorrection): number[] {
  return inTransaction(journal, () => {
    const isOtherClock = zone !== platformZone(journal) || moved.length > 0;
    setTradingDay(journal, settings);
    storeTimes(journal, moved, zone);
    joinTwins(journal, twins);
    moveRemovedTrades(journal, zone);
    // A list's copy that was removed for good would have the next list pass by the study's, for which it has a commission.
    forgetTrades(
      journal,
      findRemovedTwins(journal, moved).map(({ listed }) => listed.id),
    );
    // They keep their figures until new ones are found.
    if (isOtherClock) journal.exec('UPDATE trades SET post_checked = NULL WHERE post_checked IS NOT NULL');
    fillCopiedStops(journal);
    return journal.prepare<[], number>('SELECT id FROM trades WHERE post_checked IS NULL').pluck().all();
  });
}

function moveRemovedTrades(journal: Journal, zone: string): void {
  const removed = journal
    .prepare<[string], { key: string; entryTime: string; timeZone: string; moments: string | null }>(
      `SELECT trade_key AS key, entry_time AS entryTime, time_zone AS timeZone, moments_json AS moments
      FROM removed_trades WHERE time_zone <> ?`,
    )
    .all(zone);
  const setTime = journal.prepare('UPDATE removed_trades SET entry_time = ?, time_zone = ? WHERE trade_key = ?');
  for (const trade of removed) setTime.run(clockMove(trade, zone)(trade.entryTime), zone, trade.key);
}
