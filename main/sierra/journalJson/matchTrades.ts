import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { entryWindow } from '../../store/matching/entryWindow';
import { pairUp } from '../../store/matching/pairUp';
import { isSameMarket, isSameProduct, priceDifference, timeDifference } from '../../store/matching/sameTrade';
import { importedFields } from '../../store/trades/importedFields';
import { isSameMonth } from '../prices/contractKey';

type Candidate = {
  id: number;
  account: string;
  direction: string;
  symbol: string;
  contract: string;
  entryTime: string;
  quantity: number;
  entryPrice: number;
  exitPrice: number;
  grossPnl: number;
  isDeleted: number;
  hasStop: number;
  hasTarget: number;
  hasCommission: number;
  hasNote: number;
  isBookmarked: number;
  originalJson: string | null;
};

const CANDIDATES = `SELECT id, account, direction, symbol, contract, entry_time AS entryTime, quantity,
    entry_price AS entryPrice, exit_price AS exitPrice, gross_pnl AS grossPnl, deleted_at IS NOT NULL AS isDeleted,
    coalesce(stop_override, imported_stop) IS NOT NULL AS hasStop,
    coalesce(target_override, imported_target) IS NOT NULL AS hasTarget,
    coalesce(commission_override, rate_commission, nullif(commission, 0)) IS NOT NULL AS hasCommission,
    journal_note <> '' AS hasNote, bookmarked AS isBookmarked, original_json AS originalJson
  FROM trades`;

/**
 * The journal's trade for each of the file's, by its place there: the most alike, as ES and MES entered in the same
 * second are easily taken for one another.
 */
export function matchTrades(journal: Journal, trades: readonly ImportedTrade[]): Map<number, Candidate> {
  const enteredAround = journal.prepare<[string, string, string, string], Candidate>(
    `${CANDIDATES} WHERE account = ? AND direction = ? AND entry_time BETWEEN ? AND ?`,
  );
  // The other journal has them as they came in, not as they were corrected by hand.
  const asImported = journal
    .prepare<[], Candidate>(`${CANDIDATES} WHERE original_json IS NOT NULL`)
    .all()
    .flatMap((trade) => {
      const imported = importedFields(trade.originalJson);
      return imported ? { ...trade, ...imported } : [];
    });
  const pairs = trades.flatMap((trade, index) => {
    const { account, direction, entryTime } = trade;
    const [from, to] = entryWindow(entryTime);
    const corrected = asImported.filter(
      (stored) =>
        stored.entryTime >= from &&
        stored.entryTime <= to &&
        stored.account === account &&
        stored.direction === direction,
    );
    return [...enteredAround.all(account, direction, from, to), ...corrected]
      .filter((candidate) => isSameMarket(trade, candidate))
      .map((stored) => ({ index, stored, differences: differencesOf(trade, stored) }));
  });
  return pairUp(pairs);
}

/** None keeps two apart: a micro's trades may stand under the full-size symbol, where only their result tells them. */
function differencesOf(trade: ImportedTrade, candidate: Candidate): number[] {
  const isSameContract = isSameProduct(trade, candidate) && isSameMonth(trade.contract, candidate.contract);
  return [
    trade.grossPnl === candidate.grossPnl ? 0 : 1,
    isSameContract ? 0 : 1,
    priceDifference(trade.entryPrice, candidate.entryPrice),
    priceDifference(trade.exitPrice, candidate.exitPrice),
    candidate.isDeleted,
    // The other journal knows whole seconds: a trade that came from it is no nearer than others of the same second.
    timeDifference(trade.entryTime, candidate.entryTime.slice(0, trade.entryTime.length)),
    candidate.id,
  ];
}
