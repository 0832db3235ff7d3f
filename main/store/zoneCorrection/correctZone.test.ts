/*
 * Checks what a change of the platform's zone does to trades already stored. Each test starts with
 * the platform's clock set to Berlin, while the lists tell New York time, so one fill saved by
 * both routes stands in the journal twice, six hours apart. Correcting the zone to New York moves
 * the study's copy onto the list's time, where the two are joined. The tests differ in what
 * happens to the copies before that: entries, edits, deletions or removal for good.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { localTimeInZone } from '../../../shared/time/zoneTime';
import { draftOf } from '../../../shared/trades/draft';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { seededRandom } from '../../../shared/values/seededRandom';
import { deleteAccount, restoreAccounts } from '../accounts/accounts';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { platformZone } from '../platformZone';
import { addScreenshot, listScreenshots } from '../screenshots';
import { applyTagCommand } from '../tags/tagCommands';
import { setTradeTag } from '../tags/tagMarks';
import { importedTrade, openTestJournal } from '../testJournal';
import { deleteTrades, listDeletedTrades, purgeTrades } from '../trades/deletedTrades';
import { editTrade, resetTradeEdits } from '../trades/handEntry';
import { appendJournalNote, updateJournalFields } from '../trades/journalFields';
import { saveTrades } from '../trades/saveTrades';
import { getTrade, listTrades } from '../trades/trades';
import { setTradeValue } from '../trades/tradeValues';
import { applyZoneCorrection, planZoneCorrection } from './correctZone';

const NEW_YORK = 'America/New_York';
const BERLIN = 'Europe/Berlin';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
  correctZone(BERLIN);
});

/**
 * The plan is made from the trades as they stand and applied at once, so nothing can change
 * between the two.
 */
function correctZone(zone: string): void {
  applyZoneCorrection(journal, planZoneCorrection(journal, { ...DEFAULT_TRADING_DAY, platformZone: zone }));
}

/** A trade of five minutes as a file tells it; the platform records New York time. */
function tradeAt(moment: string, zone = NEW_YORK, fields: Partial<ImportedTrade> = {}): ImportedTrade {
  const [entryTime, exitTime] = [0, 5].map((minutes) =>
    localTimeInZone(Date.parse(moment) + minutes * 60_000, zone),
  ) as [string, string];
  // The account tells the copies of one trade by its moment.
  return importedTrade({
    account: moment,
    entryTime,
    exitTime,
    exits: [{ quantity: 1, price: 5001, time: exitTime }],
    ...fields,
  });
}

/**
 * Lists tell New York time whatever zone the journal is set to, which is what makes them disagree
 * with the study under Berlin.
 */
const saveList = (...moments: string[]) =>
  saveTrades(
    journal,
    moments.map((moment) => tradeAt(moment)),
    'trades.txt',
  );
/**
 * Writes the times on the clock the journal is set to at the time of saving. The stored moment
 * lets a later correction find the true instant even where the clock time is ambiguous.
 */
const saveStudy = (...moments: string[]) =>
  saveTrades(
    journal,
    moments.map((moment) =>
      tradeAt(moment, platformZone(journal), {
        sourceId: `7|${moment}`,
        moments: [Date.parse(moment)],
        stopPrice: 4990,
      }),
    ),
    STUDY_SOURCE,
  );
const ids = () => listTrades(journal).map(({ id }) => id);

/**
 * Summer time in both zones: 15:30:00.250 in Berlin and 09:30:00.250 in New York.
 */
const MOMENT = '2024-06-03T13:30:00.250Z';

describe('what came twice because of a wrong clock', () => {
  it('becomes the trade of the list, with the stop of the study and all that was entered on either', () => {
    saveStudy(MOMENT);
    const [reported = 0] = ids();
    saveList(MOMENT);
    const [listed = 0] = ids().filter((id) => id !== reported);

    for (const [id, name] of [
      [reported, 'study'],
      [listed, 'list'],
    ] as const) {
      appendJournalNote(journal, [id], `On the ${name}`);
      addScreenshot(journal, { parent: { tradeId: id }, fileName: `${name}.png`, capturedAt: '' });
    }
    // Tags 1 and 2 are strategies.
    applyTagCommand(journal, { type: 'setSingleChoice', groupId: 1, singleChoice: true });
    setTradeTag(journal, { tradeId: reported, tagId: 1, selected: true, score: null });
    setTradeTag(journal, { tradeId: reported, tagId: 4, selected: true, score: null });
    // Group 1 now allows a single choice, so the joined trade cannot hold both strategies: the
    // list's tag 2 stays, the study's tag 1 is dropped and its tag 4 comes along.
    setTradeTag(journal, { tradeId: listed, tagId: 2, selected: true, score: null });
    setTradeValue(journal, reported, 'RSI', 30);
    setTradeValue(journal, reported, 'ATR', 12);
    // Names of values match whatever their case: the list's 70 wins over the study's 30, while
    // ATR, which only the study's copy has, is carried over.
    setTradeValue(journal, listed, 'rsi', 70);
    updateJournalFields(journal, reported, { bookmarked: true, riskOverride: 100, targetOverride: 5010 });
    updateJournalFields(journal, listed, { riskOverride: 200 });
    const trade = getTrade(journal, reported);
    if (!trade) throw new Error('The trade of the study is gone');
    // An exit at 5002 instead of 5001 raises the result from 50 to 100. The list's copy is
    // unedited, so it takes this correction over.
    editTrade(journal, reported, { ...draftOf(trade), exits: [{ quantity: 1, price: 5002, time: trade.exitTime }] });

    correctZone(NEW_YORK);
    expect(listTrades(journal)).toMatchObject([
      {
        id: listed,
        entryTime: '2024-06-03T09:30:00.250',
        grossPnl: 100,
        edited: true,
        stopPrice: 4990,
        journalNote: 'On the list\n\nOn the study',
        tags: [{ tagId: 2 }, { tagId: 4 }],
        values: [
          { name: 'ATR', value: 12 },
          { name: 'RSI', value: 70 },
        ],
        bookmarked: true,
        riskOverride: 200,
        targetOverride: 5010,
      },
    ]);
    expect(listScreenshots(journal, { tradeId: listed }).map(({ fileName }) => fileName)).toEqual([
      'list.png',
      'study.png',
    ]);
    // The study's copy is deleted outright by the joining and must not turn up among the trades
    // that the trader deleted.
    expect(listDeletedTrades(journal)).toEqual([]);
    // The reset goes back to the imported exit at 5001, but keeps the corrected clock.
    expect(resetTradeEdits(journal, listed)).toMatchObject({ grossPnl: 50, entryTime: '2024-06-03T09:30:00.250' });
  });

  it('is a micro when the study says so and no result tells', () => {
    // With the exit at the entry price the result is 0 for any contract size, so only the study's
    // symbol can tell MES from ES.
    const flat = { exitPrice: 5000, grossPnl: 0 };
    const micro = { symbol: 'MES', contract: 'MESU4', sourceId: '7|x' };
    saveTrades(journal, [tradeAt(MOMENT, BERLIN, { ...flat, ...micro })], STUDY_SOURCE);
    saveTrades(journal, [tradeAt(MOMENT, NEW_YORK, flat)], 'trades.txt');
    correctZone(NEW_YORK);
    expect(listTrades(journal)).toMatchObject([{ symbol: 'MES', contract: 'ESU4' }]);
  });

  it('is once in the journal after any history of imports, deletions and time zones', () => {
    // The fixed seed repeats the same history on each run.
    const random = seededRandom(1);
    const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
    const moments = Array.from({ length: 100 }, (_, hour) =>
      new Date(Date.parse(MOMENT) + hour * 3_600_000).toISOString(),
    );
    const importBoth = () => saveStudy(...moments).added + saveList(...moments).added;
    const steps = [
      () => saveStudy(...moments.filter(() => random() < 0.5)),
      () => saveList(...moments.filter(() => random() < 0.5)),
      () => correctZone(pick([NEW_YORK, BERLIN, 'Asia/Tokyo', ''])),
      () => deleteTrades(journal, [pick(ids())]),
      () => purgeTrades(journal, [pick(listDeletedTrades(journal))?.id ?? 0]),
    ];
    for (let round = 0; round < 200; round += 1) pick(steps)();
    correctZone(BERLIN);
    // Brings in whatever the history still lets in, so that under Berlin both routes have had
    // their say on every moment.
    importBoth();
    // The account holds the moment, so this names the moments with at least one live copy,
    // whichever clock that copy is on.
    const left = new Set(listTrades(journal).map(({ account }) => account));
    correctZone(NEW_YORK);

    const expected = moments.filter((moment) => left.has(moment)).map((moment) => tradeAt(moment).entryTime);
    // Keeps the comparison below from passing on a nearly empty journal.
    expect(expected.length).toBeGreaterThan(5);
    // The journal lists the latest entry first, the moments run from the earliest. A moment left
    // in two copies would show as a repeated time.
    expect(
      listTrades(journal)
        .map(({ entryTime }) => entryTime)
        .reverse(),
    ).toEqual(expected);
    // Under the right zone both routes find their trades again, and what was deleted or purged
    // does not return.
    expect(importBoth()).toBe(0);
  });
});

it.each([
  { name: 'the study alone', deleted: [true, false], live: 1 },
  { name: 'the list alone', deleted: [false, true], live: 1 },
  { name: 'neither', deleted: [true, true], live: 0 },
])('leaves a joined trade live when $name was', ({ deleted, live }) => {
  saveStudy(MOMENT);
  saveList(MOMENT);
  // Sorted by id, so that each flag of `deleted` belongs to a fixed copy, whatever order the list
  // shows.
  const copies = ids().sort();
  deleteTrades(
    journal,
    copies.filter((_, copy) => deleted[copy]),
  );
  correctZone(NEW_YORK);
  // One live copy is enough to keep the joined trade live; with both deleted, the one trade left
  // is a deleted one.
  expect([listTrades(journal).length, listDeletedTrades(journal).length]).toEqual([live, 1 - live]);
});

it('still takes the commission of a list whose own copy was removed for good', () => {
  saveStudy(MOMENT);
  const listed = [tradeAt(MOMENT, NEW_YORK, { commission: 4.2 })];
  saveTrades(journal, listed, 'trades.txt');
  // The last one is the list's copy: its 09:30 comes before the study's 15:30, and the latest
  // entry is listed first.
  const copy = ids().slice(-1);
  deleteTrades(journal, copy);
  purgeTrades(journal, copy);
  correctZone(NEW_YORK);
  // The correction has forgotten the purged copy, so the same list now reaches the study's trade
  // and gives it the commission.
  saveTrades(journal, listed, 'trades.txt');
  expect(listTrades(journal)).toMatchObject([{ commission: 4.2 }]);
});

it('leaves a joined trade with its deleted account when only one of the two was deleted by itself', () => {
  saveStudy(MOMENT);
  saveList(MOMENT);
  deleteTrades(journal, ids().slice(-1));
  // The account is named by the moment, so this deletes the study's copy too, but as part of its
  // account. Restoring the account must therefore bring the joined trade back.
  deleteAccount(journal, MOMENT);
  correctZone(NEW_YORK);
  restoreAccounts(journal, [MOMENT]);
  expect(listTrades(journal)).toHaveLength(1);
});

it('moves the times of an edited trade, but for those that the trader had put right', () => {
  saveStudy(MOMENT);
  const [trade] = listTrades(journal);
  if (!trade) throw new Error('The trade was not added');
  // The exit is still on Berlin's clock, a minute after the reported 15:35, while the entry below
  // is already given in New York time.
  const exits = [{ quantity: 1, price: 5001, time: '2024-06-03T15:36' }];
  editTrade(journal, trade.id, { ...draftOf(trade), entryTime: '2024-06-03T09:30', exits });
  correctZone(NEW_YORK);
  // Moving the entry would give 03:30, six hours from the reported 09:30:00.250, so it stays. The
  // exit moves to 09:36, about a minute from the reported 09:35:00.250, where 15:36 would be six
  // hours off.
  expect(getTrade(journal, trade.id)).toMatchObject({
    entryTime: '2024-06-03T09:30',
    exitTime: '2024-06-03T09:36:00.000',
    exits: [{ time: '2024-06-03T09:36:00.000' }],
  });
  // The list is matched by the trade as it came in, so the edits do not make it look new.
  expect(saveList(MOMENT)).toMatchObject({ added: 0, duplicates: 1 });
  expect(resetTradeEdits(journal, trade.id)).toMatchObject({ entryTime: '2024-06-03T09:30:00.250' });
});

it('tells trades apart whose clock showed the same time twice', () => {
  // Berlin's clock went back from 03:00 to 02:00 that night, so both moments read 02:30. Only the
  // stored moments can send them to 20:30 and 21:30 in New York.
  saveStudy('2024-10-27T00:30:00Z', '2024-10-27T01:30:00Z');
  const entryTimes = () => listTrades(journal).map(({ entryTime }) => entryTime.slice(0, 16));
  expect(entryTimes()).toEqual(['2024-10-27T02:30', '2024-10-27T02:30']);
  correctZone(NEW_YORK);
  expect(entryTimes()).toEqual(['2024-10-26T21:30', '2024-10-26T20:30']);
});

it('leaves the trades alone that were written in the right zone, before the PC came to another', () => {
  saveStudy(MOMENT);
  // Writes the row as if saved under New York while the setting still says Berlin. The correction
  // picks trades by their own zone, not by the former setting, so this one is not moved.
  journal.exec(`UPDATE trades SET time_zone = '${NEW_YORK}', entry_time = '2024-06-03T09:30:00.250'`);
  correctZone(NEW_YORK);
  expect(listTrades(journal)).toMatchObject([{ entryTime: '2024-06-03T09:30:00.250' }]);
});
