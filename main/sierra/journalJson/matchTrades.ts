import { marketRoot } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { timeDifference } from '../../store/pairSameTrades';
import { pairUp } from '../../store/pairUp';
import { entryWindow } from '../../store/sameTrade';
import { isSameMonth } from '../prices/contractKey';

type Candidate = {
  id: number;
  symbol: string;
  contract: string;
  entryTime: string;
  entryPrice: number;
  isDeleted: number;
  hasStop: number;
  hasTarget: number;
};

/**
 * The journal's trade for each of the file's, by its place there: the most alike, as ES and MES entered in the same
 * second are easily taken for one another.
 */
export function matchTrades(journal: Journal, trades: readonly ImportedTrade[]): Map<number, Candidate> {
  const enteredAround = journal.prepare<[string, string, string, string], Candidate>(
    `SELECT id, symbol, contract, entry_time AS entryTime, entry_price AS entryPrice, deleted_at IS NOT NULL AS isDeleted,
       coalesce(stop_override, imported_stop) IS NOT NULL AS hasStop,
       coalesce(target_override, imported_target) IS NOT NULL AS hasTarget
     FROM trades WHERE account = ? AND direction = ? AND entry_time BETWEEN ? AND ?`,
  );
  const pairs = trades.flatMap((trade, index) => {
    const { account, direction, symbol, entryTime } = trade;
    return enteredAround
      .all(account, direction, ...entryWindow(entryTime))
      .filter((candidate) => marketRoot(candidate.symbol) === marketRoot(symbol))
      .map((stored) => ({ index, stored, differences: differencesOf(trade, stored) }));
  });
  return pairUp(pairs);
}

/** None keeps two apart: a micro's trades may stand under the full-size symbol. */
function differencesOf(trade: ImportedTrade, candidate: Candidate): number[] {
  const isSameContract = trade.symbol === candidate.symbol && isSameMonth(trade.contract, candidate.contract);
  return [
    isSameContract ? 0 : 1,
    // Finer than any tick is only the rounding of an average.
    Math.round(Math.abs(trade.entryPrice - candidate.entryPrice) * 1e8),
    candidate.isDeleted,
    timeDifference(trade.entryTime, candidate.entryTime),
    candidate.id,
  ];
}
