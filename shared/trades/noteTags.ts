import type { TradeValue } from './trade';
import { MAX_VALUE_NAME_LENGTH } from './tradeValues';

/** One item that an order note names, such as "Setup=Pullback". */
export type NoteTag = {
  list: string;
  item: string;
  /** The same item read as "name score", as in "Focus=Calm 4". */
  scored?: { name: string; score: number };
};

type NoteListKind = 'strategy' | 'pretrade' | 'checklist';

const VALUE_PART = /^\s*([A-Za-z][^:=]*):\s*([+-]?\d+(?:\.\d+)?)\s*$/;

export function parseNoteTags(note: string): NoteTag[] {
  const tags: NoteTag[] = [];
  const met = new Set<string>();
  for (const part of partsOf(note)) {
    const equals = part.indexOf('=');
    if (equals === -1) continue;
    const list = part.slice(0, equals).trim();
    if (list === '') continue;
    for (const text of part.slice(equals + 1).split(',')) {
      const item = oneBlank(text.trim());
      const key = JSON.stringify([list.toLowerCase(), item.toLowerCase()]);
      if (item === '' || met.has(key)) continue;
      met.add(key);
      tags.push({ list, item, ...scoredItem(item) });
    }
  }
  return tags;
}

export function parseNoteValues(note: string): TradeValue[] {
  const values = new Map<string, TradeValue>();
  for (const part of partsOf(note)) {
    const [, written, number] = VALUE_PART.exec(part) ?? [];
    if (written === undefined || number === undefined) continue;
    const name = oneBlank(written.trimEnd());
    const value = Number(number);
    if (name.length <= MAX_VALUE_NAME_LENGTH && Number.isFinite(value)) values.set(name.toLowerCase(), { name, value });
  }
  return [...values.values()];
}

/** As `parseNoteValues`, but with the first value of a repeated name: what an exit reads is known only with the result. */
export function entryNoteValues(note: string): TradeValue[] {
  return parseNoteValues(partsOf(note).reverse().join(';'));
}

/** The text before the first "|", where a stop price may stand. */
export function noteLead(note: string): string {
  return (note.split('|', 1)[0] ?? '').trim();
}

/** Which kind of list a note means by a list name; any name of its own is a checklist category. */
export function noteListKind(listName: string): NoteListKind {
  const name = listName.toLowerCase().replace(/[\s_-]/g, '');
  if (name === 'strategy' || name === 'strategies') return 'strategy';
  if (name === 'pretrade' || name === 'pretradechecklist') return 'pretrade';
  return 'checklist';
}

function partsOf(note: string): string[] {
  return note.split(/[;|]/);
}

function oneBlank(text: string): string {
  return text.replace(/\s+/g, ' ');
}

function scoredItem(item: string): Pick<NoteTag, 'scored'> {
  const [, name, digits] = /^(.*\S) (\d+)$/.exec(item) ?? [];
  return name === undefined ? {} : { scored: { name, score: Number(digits) } };
}
