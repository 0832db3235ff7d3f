import { kestrune } from '../../../../bridge/client';
import type { Screenshot } from '../../../../shared/trades/screenshots';
import type { StoredTrade } from '../../../../shared/trades/trade';

/** The screenshots of each trade that has any, asked for one trade after the other. */
export async function screenshotsOf(trades: readonly StoredTrade[]): Promise<Map<number, Screenshot[]>> {
  const shots = new Map<number, Screenshot[]>();
  for (const { id, screenshotCount } of trades) {
    if (screenshotCount > 0) shots.set(id, await kestrune.listScreenshots({ tradeId: id }));
  }
  return shots;
}
