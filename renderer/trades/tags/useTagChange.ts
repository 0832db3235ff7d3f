import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TagSetter } from '../tradeTagSetter';
import type { TagChange } from './ChipRow';

/** Changes a trade's tags one at a time; the text says why the last change was refused. */
export function useTagChange(trade: StoredTrade, onSetTag: TagSetter): { change: TagChange; refusal: string | null } {
  const [refusal, setRefusal] = useState<string | null>(null);
  return {
    refusal,
    async change(tag, selected, score) {
      const answer = await onSetTag(trade, tag, selected, score);
      setRefusal(answer.ok ? null : answer.message);
      return answer.ok;
    },
  };
}
