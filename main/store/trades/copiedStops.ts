import { clockTime } from '../../../shared/time/clockTime';
import { findContract } from '../../../shared/trades/contracts';
import { ENTRY_TOLERANCE_TICKS, stopPriceProblem } from '../../../shared/trades/risk';
import type { Direction } from '../../../shared/trades/trade';
import { groupBy } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { minuteOf, minutesAround } from '../matching/entryWindow';
import { changedEntries, forgetChangedEntries } from './changedEntries';

type StopRow = {
  id: number;
  account: string;
  symbol: string;
  direction: Direction;
  entryTime: string;
  entryPrice: number;
  importedStop: number | null;
  copiedStop: number | null;
  copiedFrom: string | null;
  /** The same for trades of one contract and side. */
  market: string;
};

/**
 * Copies stops between accounts that took the same trade: one that came without a stop takes that of the others,
 * when they agree on it, and loses it when its source no longer fits. Copies can only have changed among the trades
 * of one moment, so all others are left alone. A new rule here needs an upgrade step, even an empty one: each has
 * every copy worked out anew. Runs inside the caller's transaction.
 */
export function fillCopiedStops(journal: Journal): void {
  const trades = tradesAround(journal, changedEntries(journal), false);
  forgetChangedEntries(journal);
  const entryTimes = trades.map(({ entryTime }) => entryTime);
  const leads = groupBy(
    tradesAround(journal, entryTimes, true),
    ({ market, entryTime }) => market + minuteOf(entryTime),
  );
  const writeCopy = journal.prepare('UPDATE trades SET copied_stop = ?, copied_stop_account = ? WHERE id = ?');
  for (const trade of trades) {
    const near = minutesAround(trade.entryTime).flatMap((minute) => leads.get(trade.market + minute) ?? []);
    const lead = leadFor(trade, near);
    const stop = lead?.importedStop ?? null;
    const from = lead?.account ?? null;
    if (stop !== trade.copiedStop || from !== trade.copiedFrom) writeCopy.run(stop, from, trade.id);
  }
}

/** The trades of the minutes around the times that came with a stop, or those that didn't. */
function tradesAround(journal: Journal, entryTimes: readonly string[], withStop: boolean): StopRow[] {
  return journal
    .prepare<[string, number], StopRow>(
      `SELECT trades.id, account, symbol, direction, entry_time AS entryTime, entry_price AS entryPrice,
        imported_stop AS importedStop, copied_stop AS copiedStop, copied_stop_account AS copiedFrom,
        platform || '|' || contract || '|' || direction || '|' AS market
      FROM json_each(?) CROSS JOIN trades ON entry_time >= value AND entry_time < value || '~'
      WHERE (imported_stop IS NOT NULL) = ?`,
    )
    .all(JSON.stringify([...new Set(entryTimes.flatMap(minutesAround))]), withStop ? 1 : 0);
}

const ONE_SECOND = 1000;

function leadFor(trade: StopRow, leads: readonly StopRow[]): StopRow | undefined {
  if (leads.length === 0) return undefined;
  const tolerance = (findContract(trade.symbol)?.tickSize ?? 0) * ENTRY_TOLERANCE_TICKS + 0.000001;
  const alike = leads.filter(
    (lead) => lead.account !== trade.account && Math.abs(lead.entryPrice - trade.entryPrice) <= tolerance,
  );
  const atOnce = alike.filter(({ entryTime }) => entryTime === trade.entryTime);
  const entered = clockTime(trade.entryTime);
  // A copied order is filled some tenths of a second after the first one.
  const near = () => alike.filter(({ entryTime }) => Math.abs(clockTime(entryTime) - entered) <= ONE_SECOND);
  const [first, ...others] = atOnce.length > 0 ? atOnce : near();
  if (!first?.importedStop || others.some((lead) => lead.importedStop !== first.importedStop)) return undefined;
  if (stopPriceProblem(trade.direction, trade.entryPrice, first.importedStop)) return undefined;
  return others.reduce((lowest, lead) => (lead.account < lowest.account ? lead : lowest), first);
}
