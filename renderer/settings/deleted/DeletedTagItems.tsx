/*
 * Shows deleted strategies, checklist items and checklist categories in one card, to be restored
 * or removed for good. Tags and categories share the list but are told apart by kind, and each
 * action sorts the entries into separate id lists before one call over the bridge. The journal is
 * read again after either action.
 */
import { kestrune } from '../../../bridge/client';
import type { DeletedTagItem, TagItemSelection } from '../../../shared/trades/tags';
import { plural } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import type { Loaded } from '../../kit/background/useLoaded';
import { BinCard } from './BinCard';
import { BinHelp } from './BinHelp';
import { DeletedAt } from './DeletedAt';
import { useBin } from './useBin';

export function DeletedTagItems({ list }: { list: Loaded<DeletedTagItem[]> }) {
  const { reloadJournal } = useJournal();
  const bin = useBin(list, {
    async restore(items) {
      const outcome = await kestrune.restoreTagItems(selectionOf(items));
      reloadJournal();
      // A refusal comes back as an outcome, not as an exception; its message is handed to the bin,
      // and the journal has been reloaded either way.
      return outcome.ok ? null : outcome.message;
    },
    async purge(items) {
      await kestrune.purgeTagItems(selectionOf(items));
      // A new item may get the id of a removed one, which the trades at hand still name.
      reloadJournal();
    },
  });
  // The key joins kind and id because an item and a category may have the same number: “item 3”
  // and “category 3” stay distinct.
  return (
    <BinCard
      title="Tags"
      bin={bin}
      question={purgeQuestion}
      empty="No deleted tags."
      keyOf={({ kind, id }) => `${kind} ${id}`}
      nameOf={({ name }) => name}
      row={(item) => (
        <>
          <b>{item.name}</b>
          <span>
            {item.kind === 'category' ? `Checklist category · ${plural(item.itemCount, 'item')}` : item.listName}
          </span>
          <DeletedAt at={item.deletedAt} />
        </>
      )}
    >
      <BinHelp more="Restoring puts them back on the trades that had them.">
        Deleted strategies, checklist items and categories.
      </BinHelp>
    </BinCard>
  );
}

/**
 * Item 4, category 4 and item 9 become tagIds [4, 9] and groupIds [4].
 */
function selectionOf(items: readonly DeletedTagItem[]): TagItemSelection {
  const idsOf = (wanted: DeletedTagItem['kind']) => items.filter(({ kind }) => kind === wanted).map(({ id }) => id);
  return { tagIds: idsOf('item'), groupIds: idsOf('category') };
}

/**
 * One entry is quoted by name; more are counted as items, categories included.
 */
function purgeQuestion(items: readonly DeletedTagItem[]): string {
  const [first, ...others] = items;
  const what = first && others.length === 0 ? `“${first.name}”` : plural(items.length, 'item');
  return `Remove ${what} for good? They come off every trade that had them. This can't be undone.`;
}
