/*
 * Fills tag_groups and tags with the lists that a journal starts with. The two seed functions
 * differ only in the table of lists they hand to addLists. Nothing looks for rows already there,
 * so a second call would try to insert the same lists again.
 */
import type { Journal } from '../database';

/**
 * The position orders lists within one kind, so each kind starts again at 1. Without singleChoice
 * a list is stored with 0.
 */
type StarterList = { kind: string; name: string; singleChoice?: boolean; position: number; items: string[] };

/**
 * In an empty table the order here decides the ids: "Setup" becomes group 4, which the retention
 * test relies on.
 */
const TAG_LISTS: readonly StarterList[] = [
  { kind: 'strategy', name: 'Strategies', position: 1, items: ['Trend following', 'Reversal', 'Breakout'] },
  {
    kind: 'pretrade',
    name: 'Pre-trade checklist',
    position: 1,
    items: ['Daily bias defined', 'Key levels marked', 'Risk per trade set'],
  },
  { kind: 'checklist', name: 'Session', position: 1, items: ['Open', 'Midday', 'Close'] },
  { kind: 'checklist', name: 'Setup', position: 2, items: ['Pullback', 'Range break'] },
  { kind: 'checklist', name: 'Context', position: 3, items: ['Trend day', 'Range day'] },
];

const SESSION_LISTS: readonly StarterList[] = [
  { kind: 'bias', name: 'Daily bias', singleChoice: true, position: 1, items: ['Bullish', 'Bearish', 'Neutral'] },
  {
    kind: 'session',
    name: 'Preparation',
    position: 1,
    items: ['Reviewed news', 'Marked key levels', 'Set daily loss limit'],
  },
  {
    kind: 'session',
    name: 'Discipline',
    position: 2,
    items: ['Followed the plan', 'Stopped at loss limit', 'No revenge trades'],
  },
  { kind: 'session', name: 'Events', position: 3, items: ['FOMC', 'CPI', 'NFP'] },
];

export function seedTagLists(journal: Journal): void {
  addLists(journal, TAG_LISTS);
}

export function seedSessionLists(journal: Journal): void {
  addLists(journal, SESSION_LISTS);
}

function addLists(journal: Journal, lists: readonly StarterList[]): void {
  const addList = journal.prepare('INSERT INTO tag_groups (kind, name, single_choice, position) VALUES (?, ?, ?, ?)');
  const addItem = journal.prepare('INSERT INTO tags (group_id, name, position) VALUES (?, ?, ?)');
  for (const list of lists) {
    // The new group's row id links its items to it, so the list has to go in first.
    const { lastInsertRowid } = addList.run(list.kind, list.name, list.singleChoice ? 1 : 0, list.position);
    // Positions count from 1 while entries() counts from 0: "Pullback" gets 1 and "Range break" 2.
    for (const [index, item] of list.items.entries()) addItem.run(lastInsertRowid, item, index + 1);
  }
}
