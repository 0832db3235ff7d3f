import { findContract } from '../../../shared/trades/contracts';
import { ENTRY_TOLERANCE_TICKS, stopPriceProblem } from '../../../shared/trades/risk';
import type { Direction } from '../../../shared/trades/trade';
import { addToGroup } from '../../../shared/values/groupBy';
import type { Journal } from '../database';
import { CHANGED_ENTRIES, forgetChangedEntries } from './changedEntries';

type StopRow = {
  id: number;
  account: string;
  symbol: string;
  direction: Direction;
  entryPrice: number;
  importedStop: number | null;
  copiedStop: number | null;
  copiedFrom: string | null;
  /** The same for trades of one contract and side that were entered at the same moment. */
  entry: string;
};

type Lead = { account: string; entryPrice: number; stop: number };

/**
 * Copies stops between accounts that took the same trade: one that came without a stop takes that of the others,
 * when they agree on it, and loses it when its source no longer fits. Copies can only have changed among the trades
 * of one moment, so all others are left alone. A new rule here needs an upgrade step, even an empty one: each has
 * every copy worked out anew. Runs inside the caller's transaction.
 */
export function fillCopiedStops(journal: Journal): void {
  const trades = journal
    .prepare<[], StopRow>(
      `SELECT id, account, symbol, direction, entry_price AS entryPrice, imported_stop AS importedStop,
        copied_stop AS copiedStop, copied_stop_account AS copiedFrom,
        platform || '|' || contract || '|' || direction || '|' || entry_time AS entry
      FROM trades
      WHERE entry_time IN (${CHANGED_ENTRIES})`,
    )
    .all();
  forgetChangedEntries(journal);
  const leadsByEntry = new Map<string, Lead[]>();
  for (const { account, entryPrice, importedStop, entry } of trades) {
    if (importedStop === null) continue;
    addToGroup(leadsByEntry, entry, { account, entryPrice, stop: importedStop });
  }
  const writeCopy = journal.prepare('UPDATE trades SET copied_stop = ?, copied_stop_account = ? WHERE id = ?');
  for (const trade of trades) {
    if (trade.importedStop !== null) continue;
    const lead = leadFor(trade, leadsByEntry.get(trade.entry) ?? []);
    const stop = lead?.stop ?? null;
    const from = lead?.account ?? null;
    if (stop !== trade.copiedStop || from !== trade.copiedFrom) writeCopy.run(stop, from, trade.id);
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
