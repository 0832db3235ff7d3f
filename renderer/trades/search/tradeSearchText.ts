import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { searchText } from '../../../shared/values/matches';

/** What a typed word is looked for in. Kept for each trade: every key pressed searches the whole list. */
export function tradeSearchText(tagGroups: readonly TagGroup[] | null): (trade: StoredTrade) => string {
  const names = new Map(tagGroups?.flatMap(({ tags }) => tags.map(({ id, name }) => [id, name] as const)));
  const texts = new WeakMap<StoredTrade, string>();
  return (trade) => {
    let text = texts.get(trade);
    if (text === undefined) {
      const { symbol, contract, accountName, direction, journalNote, note, tags } = trade;
      const tagNames = tags.map(({ tagId }) => names.get(tagId) ?? '');
      text = searchText([symbol, contract, accountName, direction, journalNote, note, ...tagNames].join(' '));
      texts.set(trade, text);
    }
    return text;
  };
}
