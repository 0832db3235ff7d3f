import { kestrune } from '../../../bridge/client';
import type { Tag } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';

export type TagAnswer = { ok: true } | { ok: false; message: string };
export type TagSetter = (trade: StoredTrade, tag: Tag, selected: boolean, score?: number) => Promise<TagAnswer>;

/** What a list hands to its table so that tags can be set there; the updated trade goes back to the list. */
export function tradeTagSetter(onTradeUpdated: (trade: StoredTrade) => void): TagSetter {
  return async (trade, tag, selected, score) => {
    const answer = await kestrune.setTradeTag({ tradeId: trade.id, tagId: tag.id, selected, score: score ?? null });
    if (!answer.ok) return { ok: false, message: answer.message };
    if (answer.trade) onTradeUpdated(answer.trade);
    return { ok: true };
  };
}
