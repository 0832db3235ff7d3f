import { useState } from 'react';
import type { Tag } from '../../../shared/trades/tags';
import type { TagAnswer } from '../table/tradeTagSetter';
import type { TagChange } from './ChipRow';

type Setter<Owner> = (owner: Owner, tag: Tag, selected: boolean, score?: number) => Promise<TagAnswer>;

/** Changes the tags of a trade or a day one at a time; the text says why the last change wasn't made. */
export function useTagChange<Owner>(
  owner: Owner,
  onSetTag: Setter<Owner>,
): { change: TagChange; refusal: string | null } {
  const [refusal, setRefusal] = useState<string | null>(null);
  return {
    refusal,
    async change(tag, selected, score) {
      const answer = await onSetTag(owner, tag, selected, score).catch(failed);
      setRefusal(answer.ok ? null : answer.message);
      return answer.ok;
    },
  };
}

function failed(error: unknown): TagAnswer {
  console.error('Changing a tag failed', error);
  return { ok: false, message: "Couldn't save this change. Please try again." };
}
