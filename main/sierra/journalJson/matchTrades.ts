import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../../store/database';
import { entryWindow } from '../../store/sameTrade';
import { marketRoot } from '../folderShots/folderShot';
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

/** A trade of the file, by its place there, and one of the journal that it may stand for. */
type Pair = { index: number; candidate: Candidate; differences: number[] };

/**
 * The journal's trade for each of the file's, by its place there. Those most alike find each other first, wherever they
 * stand: ES and MES entered in the same second are easily taken for one another. Each is answered only once.
 */
export function matchTrades(journal: Journal, trades: readonly ImportedTrade[]): Map<number, Candidate> {
  const enteredAround = journal.prepare<[string, string, string, string], Candidate>(
    `SELECT id, symbol, contract, entry_time AS entryTime, entry_price AS entryPrice, deleted_at IS NOT NULL AS isDeleted,
       coalesce(stop_override, imported_stop) IS NOT NULL AS hasStop,
       coalesce(target_override, imported_target) IS NOT NULL AS hasTarget
     FROM trades WHERE account = ? AND direction = ? AND entry_time BETWEEN ? AND ?`,
  );
  const pairs: Pair[] = trades.flatMap((trade, index) => {
    const { account, direction, symbol, entryTime } = trade;
    return enteredAround
      .all(account, direction, ...entryWindow(entryTime))
      .filter((candidate) => marketRoot(candidate.symbol) === marketRoot(symbol))
      .map((candidate) => ({ index, candidate, differences: differencesOf(trade, candidate) }));
  });
  const found = new Map<number, Candidate>();
  const used = new Set<number>();
  for (const { index, candidate } of pairs.sort(mostAlikeFirst)) {
    if (found.has(index) || used.has(candidate.id)) continue;
    found.set(index, candidate);
    used.add(candidate.id);
  }
  return found;
}

/** The weightiest first. None keeps two apart: a micro's trades may stand under the full-size symbol. */
function differencesOf(trade: ImportedTrade, candidate: Candidate): number[] {
  const isSameContract = trade.symbol === candidate.symbol && isSameMonth(trade.contract, candidate.contract);
  return [
    isSameContract ? 0 : 1,
    // Finer than any tick is only the rounding of an average.
    Math.round(Math.abs(trade.entryPrice - candidate.entryPrice) * 1e8),
    candidate.isDeleted,
    Math.abs(Date.parse(trade.entryTime) - Date.parse(candidate.entryTime)) || 0,
    candidate.id,
  ];
}

function mostAlikeFirst(a: Pair, b: Pair): number {
  const place = a.differences.findIndex((difference, index) => difference !== b.differences[index]);
  return place === -1 ? a.index - b.index : (a.differences[place] ?? 0) - (b.differences[place] ?? 0);
}
