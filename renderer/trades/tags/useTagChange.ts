import { useState } from 'react';
import type { Tag } from '../../../shared/trades/tags';
import type { TagChange } from './ChipRow';

type Answer = { ok: true } | { ok: false; message: string };
type TagSetter = (tag: Tag, selected: boolean, score?: number) => Promise<Answer>;

/** Changes the tags of a trade or a day one at a time; the text says why the last change wasn't made. */
export function useTagChange(setTag: TagSetter): { change: TagChange; refusal: string | null } {
  const [refusal, setRefusal] = useState<string | null>(null);
  return {
    refusal,
    async change(tag, selected, score) {
      const answer = await setTag(tag, selected, score).catch(failed);
      setRefusal(answer.ok ? null : answer.message);
      return answer.ok;
    },
  };
}

function failed(error: unknown): Answer {
  console.error('Changing a tag failed', error);
  return { ok: false, message: "Couldn't save this change. Please try again." };
}
