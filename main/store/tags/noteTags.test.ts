/*
 * Checks how order notes become marks and values on trades, each test on a journal opened anew.
 * Apart from the last test, which calls setTradeValue directly, they save trades with a note, run
 * applyNoteTags on their ids and read the outcome back through getTrade, as applyNoteTags itself
 * answers nothing.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Journal } from '../database';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { getTrade } from '../trades/trades';
import { setTradeValue } from '../trades/tradeValues';
import { applyNoteTags } from './noteTags';
import { applyTagCommand } from './tagCommands';
import { listTagGroups } from './tagLists';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

/** The items on a trade with the note, written as "List: item score". */
function marksOf(note: string): string[] {
  const id = saveTestTrade(journal, { note });
  applyNoteTags(journal, [id]);
  const groups = listTagGroups(journal);
  return (getTrade(journal, id)?.tags ?? []).map(({ tagId, score }) => {
    const group = groups.find(({ tags }) => tags.some((tag) => tag.id === tagId));
    const tag = group?.tags.find((candidate) => candidate.id === tagId);
    return `${group?.name}: ${tag?.name}${score === null ? '' : ` ${score}`}`;
  });
}

function addGauge(list: string, name: string): void {
  applyTagCommand(journal, { type: 'addGroup', name: list });
  // Reads the lists again at each call: the list's id exists only after the first command, the
  // item's only after the second.
  const group = () => listTagGroups(journal).find((candidate) => candidate.name === list);
  applyTagCommand(journal, { type: 'addTag', groupId: group()?.id ?? 0, name });
  applyTagCommand(journal, { type: 'setGauge', tagId: group()?.tags[0]?.id ?? 0, gaugeMax: 5, lowerIsBetter: false });
}

// Calm is a gauge up to 5, so "Calm 4" is a score, while "Calm 7" and a bare "Calm" leave no mark
// and don't stop the Setup mark after them. Rested is no gauge, so "Rested 4" becomes an item with
// the number in its name. The name of 81 letters is refused, yet Café beside it is still made.
it.each([
  { note: 'strategy=breakout', marks: ['Strategies: Breakout'] },
  { note: 'Strategies=New one', marks: ['Strategies: New one'] },
  { note: 'pre_trade=Key levels marked', marks: ['Pre-trade checklist: Key levels marked'] },
  { note: 'Mood=Good; mood=good, Tired', marks: ['Mood: Good', 'Mood: Tired'] },
  { note: 'Focus=Calm 4', marks: ['Focus: Calm 4'] },
  { note: 'Focus=Calm 7, Calm; Setup=Pullback', marks: ['Setup: Pullback'] },
  { note: 'Focus=Rested 4', marks: ['Focus: Rested 4'] },
  { note: `Setup=${'x'.repeat(81)}, Café`, marks: ['Setup: Café'] },
])('reads $note', ({ note, marks }) => {
  addGauge('Focus', 'Calm');
  expect(marksOf(note)).toEqual(marks);
});

it('tells accents apart, and makes a missing list and item once for many trades', () => {
  const ids = ['Mood=Cafe', 'mood=café', 'MOOD=CAFÉ'].map((note) => saveTestTrade(journal, { note }));
  applyNoteTags(journal, ids);
  // Lower case catches a second list that differs only in capitals. The first trade names the list
  // and Cafe, the second adds café, and the third, all in capitals, must find both again: hence
  // the item indexes 0, 1, 1.
  const mood = listTagGroups(journal).filter((group) => group.name.toLowerCase() === 'mood');
  expect(mood.map((group) => group.tags.map((tag) => tag.name))).toEqual([['Cafe', 'café']]);
  expect(ids.map((id) => getTrade(journal, id)?.tags)).toEqual(
    [0, 1, 1].map((index) => [{ tagId: mood[0]?.tags[index]?.id, score: null }]),
  );
});

// The refused mark and the value stand in the same note, so this shows that a TagError ends only
// its own mark.
it('still sets the values of a trade whose item is retired', () => {
  const [strategies] = listTagGroups(journal);
  applyTagCommand(journal, { type: 'setRetired', tagId: strategies?.tags[0]?.id ?? 0, retired: true });
  const id = saveTestTrade(journal, { note: `4990 | Strategy=${strategies?.tags[0]?.name} | RSI: 63.4` });
  applyNoteTags(journal, [id]);
  expect(getTrade(journal, id)).toMatchObject({ tags: [], values: [{ name: 'RSI', value: 63.4 }] });
});

// ATR is expected ahead of RSI although the note names it last; toEqual checks that order too.
it('takes a value from the entry’s note, not from the exit’s', () => {
  const id = saveTestTrade(journal, { note: 'RSI: 28.4; rsi: 71.2 | ATR: 3' });
  applyNoteTags(journal, [id]);
  expect(getTrade(journal, id)?.values).toEqual([
    { name: 'ATR', value: 3 },
    { name: 'RSI', value: 28.4 },
  ]);
});

it('keeps the first spelling of a value’s name', () => {
  const [first, second] = [saveTestTrade(journal), saveTestTrade(journal)];
  const valuesOf = (id: number) => getTrade(journal, id)?.values;
  // Spaces at the ends are dropped and the double one inside becomes single, so the stored name is
  // "ATR 5m".
  setTradeValue(journal, first, ' ATR  5m ', 2);
  setTradeValue(journal, second, 'atr 5M', 3);
  setTradeValue(journal, second, 'Atr 5m', -1.5);
  expect([valuesOf(first), valuesOf(second)]).toEqual([
    [{ name: 'ATR 5m', value: 2 }],
    [{ name: 'ATR 5m', value: -1.5 }],
  ]);
  expect(() => setTradeValue(journal, second, 'atr 5m', Number.NaN)).toThrow('Enter a number.');
  expect(() => setTradeValue(journal, 999, 'atr 5m', 1)).toThrow('That trade no longer exists.');
  // Null takes the value off this trade only; the first trade keeps its 2.
  setTradeValue(journal, second, 'atr 5m', null);
  expect([valuesOf(first), valuesOf(second)]).toEqual([[{ name: 'ATR 5m', value: 2 }], []]);
});
