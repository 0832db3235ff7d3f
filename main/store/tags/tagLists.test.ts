/*
 * Runs the tag lists and the marks on trades against a fresh in-memory journal. Changes go in
 * through applyTagCommand, restoreTagItems, purgeTagItems and the mark functions, and the outcome
 * is read back through listTagGroups, listDeletedTagItems, getTrade and the usage counts. Lists
 * and items are looked up by the names a new journal starts with, so the tests depend on those
 * names. The lookups find live entries only, which is why an id needed after a deletion is taken
 * before it.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import type { TagCommand, TagGroup } from '../../../shared/trades/tags';
import type { Journal } from '../database';
import { openTestJournal, saveTestTrade } from '../testJournal';
import { getTrade } from '../trades/trades';
import { listDeletedTagItems, purgeTagItems, restoreTagItems } from './deletedTagItems';
import { applyTagCommand } from './tagCommands';
import { groupUsage, listTagGroups, tagUsage } from './tagLists';
import { setTagOnTrades, setTradeTag } from './tagMarks';

/**
 * The helpers below read this variable when called, so they work on the journal of the running
 * test, not on an earlier one.
 */
let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

const edit = (command: TagCommand) => applyTagCommand(journal, command);
const names = () => listTagGroups(journal).map((group) => group.name);

function group(name: string): TagGroup {
  const found = listTagGroups(journal).find((candidate) => candidate.name === name);
  if (!found) throw new Error(`No list ${name}`);
  return found;
}

function tagId(groupName: string, name: string): number {
  const found = group(groupName).tags.find((tag) => tag.name === name);
  if (!found) throw new Error(`No item ${name}`);
  return found.id;
}

const tagsOf = (tradeId: number) => getTrade(journal, tradeId)?.tags;

describe('the lists', () => {
  it('come by kind, then in the order the trader gave them', () => {
    // These are the lists of one kind, and an order has to name them all. The neighbours in the
    // result stay put because listTagGroups sorts by kind after position, and that sort keeps the
    // position order within a kind.
    const checklists = ['Context', 'Session', 'Setup'].map((name) => group(name).id);
    edit({ type: 'reorderGroups', groupIds: checklists });
    expect(names()).toEqual([
      'Strategies',
      'Pre-trade checklist',
      'Context',
      'Session',
      'Setup',
      'Daily bias',
      'Preparation',
      'Discipline',
      'Events',
    ]);
  });

  it('place a new list after the last one, deleted ones included', () => {
    edit({ type: 'deleteGroup', groupId: group('Context').id });
    edit({ type: 'addGroup', name: '  Mood ' });
    // The ids in the bin can all be passed as groupIds because only a list was deleted here.
    // Context comes back ahead of Mood, whose name has lost its outer spaces.
    restoreTagItems(journal, { tagIds: [], groupIds: listDeletedTagItems(journal).map((item) => item.id) });
    expect(names().slice(2, 6)).toEqual(['Session', 'Setup', 'Context', 'Mood']);
  });

  // Commands are functions because the table is built before beforeEach has opened a journal, so
  // ids can't be looked up yet.
  it.each<{ name: string; command: () => TagCommand; message: string }>([
    {
      name: 'a name in use, whatever its case',
      command: () => ({ type: 'addGroup', name: ' SETUP ' }),
      message: 'There is already a category called “SETUP”.',
    },
    {
      name: 'an item twice',
      command: () => ({ type: 'addTag', groupId: group('Setup').id, name: 'pullback' }),
      message: '“pullback” is already in this list.',
    },
    {
      name: 'renaming a fixed list',
      command: () => ({ type: 'renameGroup', groupId: group('Strategies').id, name: 'Plays' }),
      message: 'This list can’t be renamed.',
    },
    {
      name: 'an order that lacks a list',
      command: () => ({ type: 'reorderGroups', groupIds: [group('Setup').id, group('Session').id] }),
      message: 'The list changed while you were reordering. Please try again.',
    },
    {
      name: 'an order that names one twice',
      // Three ids for three lists, but Session stands twice and Context is missing, so comparing
      // the number of ids alone would let this order through.
      command: () => ({
        type: 'reorderGroups',
        groupIds: [group('Setup').id, group('Session').id, group('Session').id],
      }),
      message: 'The list changed while you were reordering. Please try again.',
    },
    {
      name: 'a gauge among the strategies',
      command: () => ({
        type: 'setGauge',
        tagId: tagId('Strategies', 'Breakout'),
        gaugeMax: 5,
        lowerIsBetter: false,
      }),
      message: 'Only checklist items can be gauges.',
    },
    {
      name: 'a selection with a list that has to stay',
      // Pullback could be deleted by itself. The comparison with the lists from before shows that
      // the refusal of Strategies keeps it too.
      command: () => ({
        type: 'deleteItems',
        tagIds: [tagId('Setup', 'Pullback')],
        groupIds: [group('Strategies').id],
      }),
      message: 'This list can’t be deleted.',
    },
  ])('refuse $name and stay as they were', ({ command, message }) => {
    const before = listTagGroups(journal);
    expect(() => edit(command())).toThrow(message);
    expect(listTagGroups(journal)).toEqual(before);
  });

  it('come back with the items that were deleted with them, without those deleted before', () => {
    const { id } = group('Setup');
    const [before, together] = [tagId('Setup', 'Range break'), tagId('Setup', 'Pullback')];
    // The fixed times, a day apart, keep this deletion distinct from the next one. Only the list's
    // id is restored below: Pullback, deleted in the same command, returns with it, while Range
    // break stays in the bin.
    applyTagCommand(journal, { type: 'deleteTag', tagId: before }, new Date('2026-06-08T12:00:00Z'));
    const both: TagCommand = { type: 'deleteItems', tagIds: [together], groupIds: [id] };
    applyTagCommand(journal, both, new Date('2026-06-09T12:00:00Z'));
    restoreTagItems(journal, { tagIds: [], groupIds: [id] });
    expect(group('Setup').tags.map(({ name }) => name)).toEqual(['Pullback']);
  });

  it('take the name of a deleted list, which then can’t come back', () => {
    const old = group('Setup').id;
    const item = tagId('Context', 'Trend day');
    edit({ type: 'deleteItems', tagIds: [item], groupIds: [old] });
    // The name check ignores case but looks at live lists only, so “setup” is free while “Setup”
    // is deleted.
    edit({ type: 'addGroup', name: 'setup' });
    // Trend day could come back by itself, but the refused list holds it back: both are still in
    // the bin afterwards.
    expect(() => restoreTagItems(journal, { tagIds: [item], groupIds: [old] })).toThrow('“Setup”');
    expect(listDeletedTagItems(journal)).toMatchObject([
      { kind: 'category', name: 'Setup', itemCount: 2 },
      { kind: 'item', name: 'Trend day', listName: 'Context' },
    ]);
  });
});

describe('items on trades', () => {
  it('leave the trade with their list and come back with it, until it is removed for good', () => {
    const trade = saveTestTrade(journal);
    const pullback = tagId('Setup', 'Pullback');
    const { id: setup } = group('Setup');
    // Pullback is not a gauge yet, so the score of 3 is dropped and null is stored.
    setTradeTag(journal, { tradeId: trade, tagId: pullback, selected: true, score: 3 });
    expect(tagsOf(trade)).toEqual([{ tagId: pullback, score: null }]);

    edit({ type: 'deleteItems', tagIds: [pullback], groupIds: [setup] });
    expect(tagsOf(trade)).toEqual([]);
    restoreTagItems(journal, { tagIds: [pullback], groupIds: [setup] });
    expect(tagsOf(trade)).toEqual([{ tagId: pullback, score: null }]);

    // The list is live again, so this purge removes nothing and both counts stay at 1. Only after
    // the next deletion does the same call remove the mark for good.
    purgeTagItems(journal, { tagIds: [], groupIds: [setup] });
    expect([tagUsage(journal, pullback), groupUsage(journal, setup)]).toEqual([1, 1]);
    edit({ type: 'deleteGroup', groupId: setup });
    purgeTagItems(journal, { tagIds: [], groupIds: [setup] });
    expect([tagUsage(journal, pullback), groupUsage(journal, setup)]).toEqual([0, 0]);
  });

  it('replace each other in a single-choice list', () => {
    const trade = saveTestTrade(journal);
    const [open, close, pullback] = [tagId('Session', 'Open'), tagId('Session', 'Close'), tagId('Setup', 'Pullback')];
    edit({ type: 'setSingleChoice', groupId: group('Session').id, singleChoice: true });
    for (const id of [open, pullback, close]) setTagOnTrades(journal, [trade], id, true);
    // Close has replaced Open, while Pullback, marked in between, stays because it is in another
    // list. The sort needs its comparison function: by default numbers are ordered as text, 10
    // before 9.
    expect(tagsOf(trade)?.map((tag) => tag.tagId)).toEqual([pullback, close].sort((a, b) => a - b));
  });

  it('keep the rules of gauges and retired items', () => {
    const [trade, other] = [saveTestTrade(journal), saveTestTrade(journal)];
    const id = tagId('Setup', 'Pullback');
    edit({ type: 'setGauge', tagId: id, gaugeMax: 5, lowerIsBetter: false });
    const score = (tradeId: number, value: number | null) =>
      setTradeTag(journal, { tradeId, tagId: id, selected: true, score: value });

    expect(() => score(trade, null)).toThrow('Give “Pullback” a score.');
    expect(() => score(trade, 5.5)).toThrow('Enter a whole number from 0 to 5.');
    // Zero is a real score, unlike null. Once the item is retired, the trade that carries it may
    // still change its score, but the other trade can't take it on.
    score(trade, 0);
    edit({ type: 'setRetired', tagId: id, retired: true });
    score(trade, 5);
    expect(() => score(other, 5)).toThrow('“Pullback” is retired.');
    expect([tagsOf(trade), tagsOf(other)]).toEqual([[{ tagId: id, score: 5 }], []]);
  });

  it('are put on all trades of a selection or on none', () => {
    // No trade has the id 999. It comes last, so two trades are already marked when the refusal
    // comes, and a usage of 0 shows that those marks were undone.
    const trades = [saveTestTrade(journal), saveTestTrade(journal), 999];
    const id = tagId('Setup', 'Pullback');
    expect(() => setTagOnTrades(journal, trades, id, true)).toThrow('That trade no longer exists.');
    expect(tagUsage(journal, id)).toBe(0);
  });
});
