import { marketRoot } from '../../../shared/trades/contracts';
import { movedStop } from '../../../shared/trades/risk';
import type { ImportedTrade } from '../../../shared/trades/trade';
import type { Journal } from '../database';
import type { ComparedTrade, KnownTrade } from '../matching/comparedTrades';
import { isExcursionTold } from './isExcursionTold';
import { symbolSetter } from './symbolSetter';

/** Gives a stored trade what another route tells of it. */
type Enrich<Trade> = (match: KnownTrade, trade: Trade) => void;

/** What the study tells of a trade that came by another route. */
export type ReportedTrade = ComparedTrade & Pick<ImportedTrade, 'stopPrice' | 'targetPrice'>;

/**
 * A Trades list knows a micro by its result, which another journal's rounded prices may not tell, and how far the open
 * result went. Where it tells another result, as in another currency, its MFE and MAE fill in only what nobody has told.
 */
export function enrichFromList(journal: Journal): Enrich<ImportedTrade> {
  const rename = symbolSetter(journal);
  const setExcursion = journal.prepare('UPDATE trades SET max_open_profit = ?, max_open_loss = ? WHERE id = ?');
  return (match, { symbol, grossPnl, maxOpenProfit, maxOpenLoss }) => {
    if (match.isEdited) return;
    const isSameResult = grossPnl === match.grossPnl;
    const isItsMicro = match.symbol !== symbol && match.symbol === marketRoot(symbol);
    if (isItsMicro && isSameResult && grossPnl !== 0) rename(match.id, symbol);
    const isFarther = maxOpenProfit > match.maxOpenProfit || maxOpenLoss < match.maxOpenLoss;
    if (isFarther && (isSameResult || !isExcursionTold(match))) {
      setExcursion.run(
        Math.max(maxOpenProfit, match.maxOpenProfit),
        Math.min(maxOpenLoss, match.maxOpenLoss),
        match.id,
      );
    }
  };
}

/** The study knows the stop and target of an order, which a Trades list lacks, and a micro by its name. */
export function enrichFromStudy(journal: Journal): Enrich<ReportedTrade> {
  const setSourceId = journal.prepare('UPDATE trades SET source_id = ? WHERE id = ? AND source_id IS NULL');
  const rememberSourceId = journal.prepare('UPDATE removed_trades SET source_id = ? WHERE rowid = -?');
  const setStop = journal.prepare('UPDATE trades SET imported_stop = ? WHERE id = ?');
  const setTarget = journal.prepare('UPDATE trades SET imported_target = ? WHERE id = ? AND imported_target IS NULL');
  const rename = symbolSetter(journal);
  return (match, trade) => {
    if (match.sourceId === null && trade.sourceId) {
      (match.id > 0 ? setSourceId : rememberSourceId).run(trade.sourceId, match.id);
    }
    if (match.symbol !== trade.symbol && !match.isEdited) rename(match.id, trade.symbol);
    if (match.deleted) return;
    const stop = stopAfter(match, trade);
    if (stop !== match.importedStop) setStop.run(stop, match.id);
    if ((trade.targetPrice ?? null) !== null) setTarget.run(trade.targetPrice, match.id);
  };
}

/** The stop that a stored trade has once the study has reported it. */
function stopAfter({ route, importedStop }: KnownTrade, trade: ReportedTrade): number | null {
  const { stopPrice } = trade;
  if (stopPrice === null || importedStop === null) return stopPrice ?? importedStop;
  // The study may write the stop only after the trade was saved; the one that it came with stays, if it tells the risk.
  return route === 'study' ? movedStop(trade, stopPrice, importedStop) : movedStop(trade, importedStop, stopPrice);
}
