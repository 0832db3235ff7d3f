/*
 * Turns the text of order notes into marks and values on trades, in one transaction for the whole
 * batch. Each parsed mark goes through a finder that holds the lists in memory and adds to them
 * whatever it creates, and the item found is then handed to the marker. Values take a separate
 * path and need no list. A refusal ends only the mark or value it concerns.
 */
import { entryNoteValues, type NoteTag, noteListKind, parseNoteTags } from '../../../shared/trades/noteTags';
import type { Tag, TagGroup } from '../../../shared/trades/tags';
import type { Journal } from '../database';
import { TradeValueError, valueSetter } from '../trades/tradeValues';
import { inTransaction } from '../transaction';
import { addTag, addTagGroup } from './tagCommands';
import { type FoundTag, findNamed, findTag, listTagGroups, TagError } from './tagLists';
import { tradeMarker } from './tagMarks';

/**
 * Attaches what the trades' order notes name: items of the trader's lists, made where they are missing, and values.
 * A mark that breaks a rule of the lists is passed over.
 */
export function applyNoteTags(journal: Journal, tradeIds: readonly number[]): void {
  inTransaction(journal, () => {
    // The ids go in as one JSON text, so the statement has a single parameter however many there
    // are. The order by id decides whose spelling names a new list or item: that of the lowest id.
    const trades = journal
      .prepare<[string], { id: number; note: string }>(
        `SELECT id, note FROM trades WHERE note <> '' AND id IN (SELECT value FROM json_each(?)) ORDER BY id`,
      )
      .all(JSON.stringify(tradeIds));
    const findItem = itemFinder(journal);
    const mark = tradeMarker(journal);
    const setValue = valueSetter(journal);
    for (const { id, note } of trades) {
      for (const noteTag of parseNoteTags(note)) {
        passOver(TagError, () => {
          const found = findItem(noteTag);
          if (found) mark(id, found.tag, true, found.score);
        });
      }
      for (const { name, value } of entryNoteValues(note)) {
        passOver(TradeValueError, () => setValue(id, name, value));
      }
    }
  });
}

type FoundItem = { tag: FoundTag; score: number | null };

/** Finds the item that a mark means. The lists are read once; each mark is looked up only the first time it comes. */
function itemFinder(journal: Journal): (noteTag: NoteTag) => FoundItem | undefined {
  // This array must stay in step with the database: createGroup and createTag push what they
  // insert, or the next mark of the same name would try to insert it again.
  const groups = listTagGroups(journal);
  const known = new Map<string, FoundItem | undefined>();

  // A kind other than checklist leads to its first list whatever name the note used, and to
  // undefined when there is none; only checklists are made here.
  function groupFor(listName: string): TagGroup | undefined {
    const kind = noteListKind(listName);
    const ofKind = groups.filter((group) => group.kind === kind);
    if (kind !== 'checklist') return ofKind[0];
    return findNamed(ofKind, listName) ?? createGroup(listName);
  }

  function createGroup(name: string): TagGroup {
    const group: TagGroup = { id: addTagGroup(journal, name), kind: 'checklist', name, singleChoice: false, tags: [] };
    groups.push(group);
    return group;
  }

  function createTag(group: TagGroup, name: string): Tag {
    const tag = findTag(journal, addTag(journal, group.id, name));
    group.tags.push(tag);
    return tag;
  }

  // The whole text is tried first, so an item named "Calm 4" wins over a gauge Calm with score 4.
  // The score's range isn't checked here.
  function lookUp({ list, item, scored }: NoteTag): FoundItem | undefined {
    const group = groupFor(list);
    if (!group) return undefined;
    const whole = findNamed(group.tags, item);
    const gauges = group.tags.filter((tag) => tag.gaugeMax !== null);
    const gauge = !whole && scored && findNamed(gauges, scored.name);
    if (gauge) return { tag: { ...gauge, group }, score: scored.score };
    return { tag: { ...(whole ?? createTag(group, item)), group }, score: null };
  }

  return (noteTag) => {
    // The key keeps the spelling, so "Mood=Good" and "mood=good" are looked up separately and
    // reach the same item. A lookup that throws stores nothing and runs again when the mark
    // returns.
    const key = JSON.stringify([noteTag.list, noteTag.item]);
    if (!known.has(key)) known.set(key, lookUp(noteTag));
    return known.get(key);
  };
}

/**
 * Swallows only the given class of error; others go on to the transaction. What the work wrote
 * before its refusal stays, such as a new list whose first item has a refused name.
 */
function passOver(refusal: typeof TagError | typeof TradeValueError, work: () => void): void {
  try {
    work();
  } catch (error) {
    if (!(error instanceof refusal)) throw error;
  }
}
