/*
 * Checks when a day's row in `sessions` comes into being, stays or goes, as notes, items and
 * screenshots are put on it and taken off. Each test starts with an empty test journal and works
 * mostly on one day. `rows` looks at the table itself, while the lists show only what counts as
 * content, and several tests depend on the two differing. The later tests take days through the
 * bin and back, then cover weekly notes and the usage counts of items.
 */
import { beforeEach, expect, it } from 'vitest';
import type { Journal } from './database';
import {
  addScreenshot,
  deleteScreenshot,
  listScreenshots,
  purgeDeletedScreenshots,
  restoreDeletedScreenshots,
} from './screenshots';
import {
  deleteSession,
  ensureSession,
  getSession,
  listDeletedSessions,
  listNotedDays,
  listSessions,
  purgeSessions,
  restoreSessions,
  saveSessionNotes,
  setSessionTag,
} from './sessionRecords';
import { restoreTagItems } from './tags/deletedTagItems';
import { applyTagCommand } from './tags/tagCommands';
import { groupUsage, listTagGroups, tagUsage } from './tags/tagLists';
import { openTestJournal } from './testJournal';
import { getWeeklyNote, listNotedWeeks, saveWeeklyNote } from './weeklyNotes';

const DAY = '2024-06-03';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

/**
 * Counts deleted rows as well as live ones, so a day in the bin still adds one.
 */
const rows = () => journal.prepare('SELECT count(*) FROM sessions').pluck().get();

/**
 * Takes the first item of that name in any list, and throws when there is none, so that a misspelt
 * name can't pass as an unknown id.
 */
function tagId(name: string): number {
  const tag = listTagGroups(journal)
    .flatMap((group) => group.tags)
    .find((candidate) => candidate.name === name);
  if (!tag) throw new Error(`No item ${name}`);
  return tag.id;
}

const select = (name: string, selected = true) =>
  setSessionTag(journal, { day: DAY, tagId: tagId(name), selected, score: null });

it('keeps a day only while there is something on it', () => {
  // Notes of nothing but white space are saved as empty, and empty notes don't create a row.
  expect(saveSessionNotes(journal, DAY, ' \n ')).toEqual({ day: DAY, notes: '', tags: [] });
  expect(rows()).toBe(0);
  saveSessionNotes(journal, DAY, ' Patient. ');
  // Trimming only decides whether the notes are empty; the spaces around real text are stored.
  expect(getSession(journal, DAY).notes).toBe(' Patient. ');
  select('Bullish');
  // The row outlives its notes because 'Bullish' is still on it; taking that off below removes the
  // row.
  saveSessionNotes(journal, DAY, '');
  expect(listNotedDays(journal)).toEqual([DAY]);
  select('Bullish', false);
  expect(rows()).toBe(0);
});

it('has one bias a day, before its checklists, and takes only items of the day lists', () => {
  select('Bullish');
  select('Set daily loss limit');
  select('Reviewed news');
  // This takes the place of 'Bullish'. The expected order is that of the lists, not of selection:
  // 'Reviewed news' was chosen after 'Set daily loss limit' but comes before it.
  select('Bearish');
  expect(listSessions(journal)).toEqual([
    {
      day: DAY,
      notes: '',
      tags: [
        { tagId: tagId('Bearish'), score: null },
        { tagId: tagId('Reviewed news'), score: null },
        { tagId: tagId('Set daily loss limit'), score: null },
      ],
      screenshotCount: 0,
    },
  ]);
  // With no live row left, the refused item below would need a new one. The kind of list is
  // checked before a row is made, so the count stays at 1, the deleted day.
  deleteSession(journal, DAY);
  expect(() => select('Pullback')).toThrow('That item isn’t a session item.');
  expect(rows()).toBe(1);
});

it('keeps the row of a day whose only screenshot is in the bin', () => {
  const sessionId = ensureSession(journal, DAY);
  const shot = addScreenshot(journal, { parent: { sessionId }, fileName: 'a.png', capturedAt: '' });
  deleteScreenshot(journal, shot);
  // Saving empty notes tries to drop the row. The binned screenshot prevents that, though it isn't
  // content, so the day is missing from the noted days.
  saveSessionNotes(journal, DAY, '');
  expect([rows(), listNotedDays(journal)]).toEqual([1, []]);
  // Purging the last screenshot drops the emptied day in the same transaction.
  expect(purgeDeletedScreenshots(journal, [shot])).toEqual(['a.png']);
  expect(rows()).toBe(0);
});

it('keeps the items of a deleted list for its return, unless a deleted day needs the place', () => {
  const events = listTagGroups(journal).find((group) => group.name === 'Events')?.id ?? 0;
  // Leaves a live row whose only item is hidden with its deleted list: no content to show, yet not
  // empty enough to be dropped.
  const hideAndClear = () => {
    select('FOMC');
    saveSessionNotes(journal, DAY, 'Quiet');
    applyTagCommand(journal, { type: 'deleteGroup', groupId: events });
    saveSessionNotes(journal, DAY, '');
  };
  hideAndClear();
  expect(listNotedDays(journal)).toEqual([]);
  restoreTagItems(journal, { tagIds: [], groupIds: [events] });
  expect(getSession(journal, DAY).tags).toEqual([{ tagId: tagId('FOMC'), score: null }]);

  deleteSession(journal, DAY);
  // The day was just deleted, so this makes a second row for it. Restoring the first removes that
  // row, hidden item included, because it has no visible content.
  hideAndClear();
  const [deleted] = listDeletedSessions(journal);
  expect(restoreSessions(journal, [deleted?.id ?? 0])).toEqual({ blockedDays: [] });
});

it('brings a deleted day back with all that was on it, unless the day has a new record', () => {
  saveSessionNotes(journal, DAY, 'First');
  select('Bullish');
  addScreenshot(journal, { parent: { sessionId: ensureSession(journal, DAY) }, fileName: 'a.png', capturedAt: '' });
  deleteSession(journal, DAY, new Date('2024-06-04T10:00:00Z'));
  saveSessionNotes(journal, DAY, 'Second');
  deleteSession(journal, DAY, new Date('2024-06-04T11:00:00Z'));
  const deleted = listDeletedSessions(journal);
  expect(deleted).toMatchObject([
    { notes: 'Second', tagCount: 0, screenshotCount: 0 },
    { notes: 'First', tagCount: 1, screenshotCount: 1 },
  ]);
  const [second, first] = deleted.map((session) => session.id);

  // Ids are handled in the order given. 'First' takes the free day, so 'Second' is blocked and
  // stays in the bin.
  expect(restoreSessions(journal, [first ?? 0, second ?? 0])).toEqual({ blockedDays: [DAY] });
  expect(getSession(journal, DAY)).toEqual({
    day: DAY,
    notes: 'First',
    tags: [{ tagId: tagId('Bullish'), score: null }],
  });

  // A restored day is live again, so purging it does nothing until it is deleted once more.
  expect(purgeSessions(journal, [first ?? 0])).toEqual([]);
  deleteSession(journal, DAY);
  expect(purgeSessions(journal, [first ?? 0])).toEqual(['a.png']);
  expect(listDeletedSessions(journal)).toHaveLength(1);
});

it('brings a deleted day back together with the screenshots deleted from it since', () => {
  const add = (fileName: string) => {
    const parent = { sessionId: ensureSession(journal, DAY) };
    return addScreenshot(journal, { parent, fileName, capturedAt: '' });
  };
  add('first.png');
  deleteSession(journal, DAY);
  // The first call makes a new live row for the day, with positions that start again at 1.
  const since = [add('second.png'), add('third.png')];
  for (const id of since) deleteScreenshot(journal, id);
  expect(restoreSessions(journal, [listDeletedSessions(journal)[0]?.id ?? 0])).toEqual({ blockedDays: [] });
  // The new row held only binned screenshots, so it was removed after handing them over. Their
  // positions 1 and 2 were raised by the restored row's highest, 1, which puts them after
  // 'first.png'.
  expect(rows()).toBe(1);
  restoreDeletedScreenshots(journal, since);
  const shots = listScreenshots(journal, { sessionId: ensureSession(journal, DAY) });
  expect(shots.map(({ fileName }) => fileName)).toEqual(['first.png', 'second.png', 'third.png']);
});

it('drops the weekly note that was emptied', () => {
  saveWeeklyNote(journal, '2024-06-10', 'Calm week');
  saveWeeklyNote(journal, '2024-06-03', 'Old');
  saveWeeklyNote(journal, '2024-06-03', 'New');
  expect([listNotedWeeks(journal), getWeeklyNote(journal, '2024-06-03')]).toEqual([
    ['2024-06-03', '2024-06-10'],
    'New',
  ]);
  saveWeeklyNote(journal, '2024-06-03', '  ');
  expect([listNotedWeeks(journal), getWeeklyNote(journal, '2024-06-03')]).toEqual([['2024-06-10'], '']);
});

it('counts the days that carry an item or any of a list, since deleting it takes it off them', () => {
  select('Bullish');
  setSessionTag(journal, { day: '2024-06-04', tagId: tagId('Bearish'), selected: true, score: null });
  setSessionTag(journal, { day: '2024-06-05', tagId: tagId('Bearish'), selected: true, score: null });
  const list = listTagGroups(journal).find(({ kind }) => kind === 'bias');
  // 'Bearish' is on two days; its list also counts the day with 'Bullish', which makes three.
  expect([tagUsage(journal, tagId('Bearish')), groupUsage(journal, list?.id ?? 0)]).toEqual([2, 3]);
});
