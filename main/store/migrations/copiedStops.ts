import { findContract } from '../../../shared/trades/contracts';
import { ENTRY_TOLERANCE_TICKS, stopPriceProblem } from '../../../shared/trades/risk';
import type { Direction } from '../../../shared/trades/trade';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Journal } from '../database';

type StopRow = {
  id: number;
  account: string;
  symbol: string;
  direction: Direction;
  entryPrice: number;
  importedStop: number | null;
  /** The same for trades of one contract and side that were entered at the same moment. */
  entry: string;
};

type Lead = { account: string; entryPrice: number; stop: number };

/**
 * Copies stops between accounts that took the same trade, for a journal that has no copies yet. The journal's own
 * rule began as this one; a copy of it stays here, so that old journals are upgraded the same way whatever it becomes.
 */
export function fillFirstCopiedStops(journal: Journal): void {
  const trades = journal
    .prepare<[], StopRow>(
      `SELECT id, account, symbol, direction, entry_price AS entryPrice, imported_stop AS importedStop,
        platform || '|' || contract || '|' || direction || '|' || entry_time AS entry
      FROM trades WHERE entry_time IN (SELECT entry_time FROM trades GROUP BY entry_time HAVING COUNT(*) > 1)`,
    )
    .all();
  const leadsByEntry = new Map<string, Lead[]>();
  for (const { account, entryPrice, importedStop, entry } of trades) {
    if (importedStop === null) continue;
    addToGroup(leadsByEntry, entry, { account, entryPrice, stop: importedStop });
  }
  const writeCopy = journal.prepare('UPDATE trades SET copied_stop = ?, copied_stop_account = ? WHERE id = ?');
  for (const trade of trades) {
    if (trade.importedStop !== null) continue;
    const lead = leadFor(trade, leadsByEntry.get(trade.entry) ?? []);
    if (lead) writeCopy.run(lead.stop, lead.account, trade.id);
  }
}

function leadFor(trade: StopRow, sameEntry: readonly Lead[]): Lead | undefined {
  if (sameEntry.length === 0) return undefined;
  const tolerance = (findContract(trade.symbol)?.tickSize ?? 0) * ENTRY_TOLERANCE_TICKS + 0.000001;
  const leads = sameEntry.filter(
    (lead) => lead.account !== trade.account && Math.abs(lead.entryPrice - trade.entryPrice) <= tolerance,
  );
  const [first, ...others] = leads;
  if (!first || others.some((lead) => lead.stop !== first.stop)) return undefined;
  if (stopPriceProblem(trade.direction, trade.entryPrice, first.stop)) return undefined;
  return others.reduce((lowest, lead) => (lead.account < lowest.account ? lead : lowest), first);
}
