/*
 * Saves each tag change through the bridge and puts the trade that comes back into the journal,
 * while `useTagChange` keeps the refusal text.
 */
import { kestrune } from '../../../bridge/client';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { useTagChange } from './useTagChange';

/** Changes the tags of a trade, each saved at once. */
export function useTradeTagChange({ id }: StoredTrade) {
  const { replaceTrade } = useJournal();
  return useTagChange(async (tag, selected, score) => {
    const answer = await kestrune.setTradeTag({ tradeId: id, tagId: tag.id, selected, score: score ?? null });
    // A refused change leaves the journal's copy as it was.
    if (answer.ok && answer.trade) replaceTrade(answer.trade);
    return answer;
  });
}
