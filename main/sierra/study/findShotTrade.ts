import { parseSymbol } from '../../../shared/contracts';
import { localTimeInZone } from '../../../shared/zoneTime';
import type { Journal } from '../../store/database';
import type { ShotDescription, ShotEvent } from './shotDescription';

/** The study and a Trades list can tell the same fill's time a little differently. */
const TOLERANCE_MS = 1000;

const BEST_MATCH: Record<ShotEvent, string> = {
  entry: finder('entry_time >= @from AND entry_time <= @to'),
  exit: finder('exit_time >= @from AND exit_time <= @to'),
  scale: finder('entry_time <= @to AND exit_time >= @from'),
};

function finder(fits: string): string {
  return `SELECT id FROM trades
    WHERE deleted_at IS NULL AND account = @account AND symbol = @symbol AND ${fits}
    ORDER BY entry_time DESC LIMIT 1`;
}

/** The live trade whose fill a screenshot shows, or undefined while the journal lacks it. */
export function findShotTrade(journal: Journal, shot: ShotDescription, zone: string): number | undefined {
  const { root, contract } = parseSymbol(shot.symbol);
  return journal
    .prepare<Record<'account' | 'symbol' | 'from' | 'to', string>, number>(BEST_MATCH[shot.event])
    .pluck()
    .get({
      account: shot.account,
      symbol: root ?? contract,
      from: localTimeInZone(shot.fillTime - TOLERANCE_MS, zone),
      to: localTimeInZone(shot.fillTime + TOLERANCE_MS, zone),
    });
}
