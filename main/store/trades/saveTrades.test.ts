/*
 * Checks how saveTrades tells a new trade from one that the journal already knows, whichever route
 * brings it: a Trades list, the study or another journal's export. Most tests save some trades,
 * change, delete or purge them, then save them again in another form and compare the counts. Added
 * trades are new, duplicates match a live trade, and blocked ones match a trade that was deleted
 * or removed for good. The rest covers what a match may fill in, such as stop, target, MFE,
 * commission and symbol, and how a stop is copied between accounts.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import { draftOf } from '../../../shared/trades/draft';
import type { ImportedTrade } from '../../../shared/trades/trade';
import { deleteAccount } from '../accounts/accounts';
import type { Journal } from '../database';
import { STUDY_SOURCE } from '../matching/storedFills';
import { setCommissionSettings } from '../settings';
import { openTestJournal, importedTrade as trade } from '../testJournal';
import { deleteTrades, purgeTrades } from './deletedTrades';
import { editTrade } from './handEntry';
import { updateJournalFields } from './journalFields';
import { saveTrades } from './saveTrades';
import { getTrade, listTrades } from './trades';

let journal: Journal;
beforeEach(() => {
  journal = openTestJournal();
});

/**
 * Both save the same kind of trade; only the source name differs, and with it the route by which
 * the trade is matched later.
 */
const saveList = (...trades: ImportedTrade[]) => saveTrades(journal, trades, 'trades.txt');
const saveStudy = (...trades: ImportedTrade[]) => saveTrades(journal, trades, STUDY_SOURCE);
/**
 * Live trades only, the newest entry first. Tests that take the first id rely on this order.
 */
const ids = () => listTrades(journal).map(({ id }) => id);

it('finds the trades of a file again, equal ones too', () => {
  const file = [trade(), trade(), trade({ direction: 'short' })];
  expect(saveList(...file)).toMatchObject({ added: 3, duplicates: 0, blocked: 0 });
  deleteTrades(journal, ids().slice(0, 1));
  // Equal trades are counted, not merged: of the two equal ones, one was deleted and blocks its
  // twin in the file, while the other is still a duplicate.
  expect(saveList(...file)).toMatchObject({ added: 0, duplicates: 2, blocked: 1 });
});

describe('a list that Sierra Chart writes otherwise than before', () => {
  // Six trades at uneven intervals, each an hour long, with results from 0 to 250. No two are
  // alike, so a wrong pairing would show in the times or prices that are left.
  const listed = ['30:01', '31:12', '40:23', '41:34', '55:45', '59:56'].map((clock, place) => {
    const [entryTime, exitTime] = [`2024-06-03T09:${clock}.250`, `2024-06-03T10:${clock}.750`];
    const exits = [{ quantity: 1, price: 5000 + place, time: exitTime }];
    return trade({ entryTime, exitTime, exitPrice: 5000 + place, exits, grossPnl: 50 * place });
  });

  // Where a row gives no "stored", the journal is expected to take over the times of the later
  // list, as for another time zone. With fewer digits it keeps its own, finer times.
  it.each([
    { name: 'with other digits', rewritten: (time: string) => time.slice(0, 19), stored: (time: string) => time },
    { name: 'in another time zone', rewritten: (time: string) => time.replace('T09', 'T15').replace('T10', 'T16') },
    {
      name: 'with the results of a simulation worked out anew',
      // Only the results change here: at a rate of 0.9 the last trade comes with 225 in place of
      // 250.
      rewritten: (time: string) => time,
      isSim: true,
      rate: 0.9,
    },
  ])('$name brings no trade twice, and none back', ({ rewritten, stored = rewritten, isSim = false, rate = 1 }) => {
    saveList(...listed.map((same) => ({ ...same, isSim })));
    // The list starts with the newest, so these are the trades at places 5, 4 and 3.
    const [corrected = 0, removed = 0, deleted = 0] = ids();
    const before = getTrade(journal, corrected);
    // The later list still tells an entry of 5000, so this trade can be found only by the values
    // it was imported with.
    if (before) editTrade(journal, corrected, { ...draftOf(before), entryPrice: 4990 });
    deleteTrades(journal, [removed, deleted]);
    // One of the two leaves the journal altogether and the other stays in the bin. Both must keep
    // their trade out.
    purgeTrades(journal, [removed]);

    const again = listed.map(({ entryTime, exitTime, exits, grossPnl, ...same }) => ({
      ...same,
      isSim,
      grossPnl: grossPnl * rate,
      entryTime: rewritten(entryTime),
      exitTime: rewritten(exitTime),
      exits: exits.map((exit) => ({ ...exit, time: rewritten(exit.time) })),
    }));
    // The corrected trade and the three untouched ones are duplicates; the purged and the deleted
    // one are blocked.
    expect(saveList(...again)).toMatchObject({ added: 0, duplicates: 4, blocked: 2 });
    // A later list may hold only a few of them.
    expect(saveList(...again.slice(4))).toMatchObject({ added: 0, duplicates: 1, blocked: 1 });
    const left = listTrades(journal);
    expect(left.map(({ entryPrice }) => entryPrice)).toEqual([4990, 5000, 5000, 5000]);
    // Places 4 and 3 stay away. The trade corrected by hand, at place 5, follows the new times
    // like the others.
    expect(left.map(({ entryTime }) => entryTime)).toEqual(
      [5, 2, 1, 0].map((place) => stored(listed[place]?.entryTime ?? '')),
    );
    // With the last argument true the two blocked trades come in after all, and are counted both
    // as added and as reimported.
    expect(saveTrades(journal, again, 'trades.txt', true)).toMatchObject({ added: 2, reimported: 2 });
  });

  // The study reports everything six hours later. Matching it gives each stored trade its id and
  // stop, but enrichFromStudy writes no times, so those of the list stay.
  it('is known to the study at other hours, which leaves the times to it', () => {
    saveList(...listed);
    const reported = listed.map((same, place) => ({
      ...same,
      sourceId: `${place}|x`,
      entryTime: same.entryTime.replace('T09', 'T15'),
      exitTime: same.exitTime.replace('T10', 'T16'),
      stopPrice: 4990,
    }));
    expect(saveStudy(...reported)).toMatchObject({ added: 0, duplicates: 6 });
    expect(listTrades(journal)[0]).toMatchObject({ entryTime: listed[5]?.entryTime, stopPrice: 4990 });
    // One by one they are known by their ids.
    for (const trade of reported) expect(saveStudy(trade).added).toBe(0);
  });
});

describe('a product outside the contract table', () => {
  // Three contracts can have an average price that no fixed number of decimals tells in full,
  // which is why the cases below differ in their rounding.
  const dax = trade({ symbol: 'FDAXM26_FUT_EUREX', contract: 'FDAXM26_FUT_EUREX', quantity: 3, grossPnl: 250 });
  const exact = { ...dax, entryTime: '2024-06-03T09:30:00.400' };

  // A coarsely rounded entry passes only while exit and result agree. Once one of them differs it
  // is another trade, and with another result even an entry only 0.000043 away is.
  it.each([
    { name: '24000.67 for 24000.666667', entryPrice: 24000.67, added: 0 },
    { name: '24001 for 24000.666667', entryPrice: 24001, added: 0 },
    { name: 'another entry with another exit', entryPrice: 24001, exitPrice: 24011, added: 1 },
    { name: 'another entry with another result', entryPrice: 24001, grossPnl: 225, added: 1 },
    { name: 'an entry a small tick away with another result', entryPrice: 24000.66671, grossPnl: 225, added: 1 },
  ])('a list that tells $name adds $added', ({ added, name: _name, ...told }) => {
    saveList({ ...dax, entryPrice: 24000.666667, exitPrice: 24010.666667 });
    // The exact exit comes before the case's own values, so a row that names an exit replaces it.
    // The name is taken out, as it is no field of a trade.
    expect(saveList({ ...dax, exitPrice: 24010.666667, ...told }).added).toBe(added);
  });

  it.each([
    { name: 'a list and then the export', files: ['trades.txt', 'trades_export.json'] },
    { name: 'the export and then a list', files: ['trades_export.json', 'trades.txt'] },
  ])('$name of another journal bring a trade once, and none back', ({ files: [first = '', second = ''] }) => {
    const tellBy = (file: string) =>
      saveTrades(journal, [file.endsWith('.json') ? { ...dax, symbol: 'FDAX' } : exact], file);
    tellBy(first);
    expect(tellBy(second)).toMatchObject({ added: 0, duplicates: 1 });
    deleteTrades(journal, ids());
    purgeTrades(journal, [1]);
    // The trade has to be known by the other route's symbol and time even when only the trace of
    // its removal is left.
    expect(tellBy(second)).toMatchObject({ added: 0, blocked: 1 });
  });
});

it.each([
  { name: 'a later list knows', expected: 4.2 },
  { name: 'the trader typed', typed: 3, expected: 3 },
])('has the commission that $name', ({ typed = null, expected }) => {
  saveList(trade());
  // A null sets no commission of the trader's own, so the first case goes through the same steps
  // as the second.
  updateJournalFields(journal, 1, { commissionOverride: typed });
  saveList(trade({ commission: 4.2 }));
  expect(listTrades(journal)).toMatchObject([{ commission: expected, importedCommission: 4.2 }]);
});

it('keeps the trades of each replay of a day, but no real one twice', () => {
  for (const { isSim, added } of [
    { isSim: true, added: 1 },
    { isSim: false, added: 0 },
  ]) {
    // All three share their entry and differ in exit and result: 50 ends at 5001, 100 at 5002 and
    // -25 at 4999.5. The contract carries the value of isSim, so the two rounds don't share one.
    const replays = [50, 100, -25].map((grossPnl) =>
      trade({ isSim, contract: `${isSim}`, exitPrice: 5000 + grossPnl / 50, grossPnl }),
    );
    // Each replay is a batch of its own. Simulated trades with another result are new ones, while
    // real ones with the same entry count as the trade already stored.
    expect(replays.map((replay) => saveList(replay).added)).toEqual([1, added, added]);
    expect(replays.map((replay) => saveList(replay).added)).toEqual([0, 0, 0]);
  }
});

it('stamps every batch later than the last', () => {
  // The clock stands still, so both batches would get the same stamp if saveTrades didn't move the
  // second one on by a millisecond.
  vi.useFakeTimers({ now: Date.parse('2099-01-01T00:00:00Z') });
  const stamps = [saveList(trade()), saveList(trade())].map(({ importedAt }) => importedAt);
  // The real clock is back before the check, so that a failure here can't leave the false one to
  // later tests.
  vi.useRealTimers();
  expect(stamps).toEqual(['2099-01-01T00:00:00.000Z', '2099-01-01T00:00:00.001Z']);
});

it('keeps nothing of a batch that holds a value the journal refuses', () => {
  // SQLite stores NaN as NULL, which the column refuses. The first trade is valid, but it must go
  // with the rest of its batch.
  expect(() => saveList(trade(), trade({ quantity: Number.NaN }))).toThrow('NOT NULL');
  expect(ids()).toEqual([]);
});

describe('the same fills by another route', () => {
  // The trade as the study tells it: with an id, a fraction of a second, a stop and a target.
  // Without other fields it is the same trade as the plain one.
  const fromStudy = (fields: Partial<ImportedTrade> = {}) =>
    trade({ sourceId: '7|x1', entryTime: '2024-06-03T09:30:00.400', stopPrice: 4990, targetPrice: 5020, ...fields });

  it('are one trade, which takes the stop and target that the study knows', () => {
    saveList(trade({ stopPrice: 4980 }));
    // A stop from the study goes before the 4980 that the list's trade came with, as 4990 lies
    // below the entry and so tells the risk.
    expect(saveStudy(fromStudy())).toMatchObject({ added: 0, duplicates: 1 });
    expect(listTrades(journal)).toMatchObject([{ stopPrice: 4990, targetPrice: 5020 }]);
  });

  it('take the MFE and MAE of the list where they reach farther, once for all currencies', () => {
    saveStudy(fromStudy());
    saveList(trade({ maxOpenProfit: 90, maxOpenLoss: -20 }));
    // The result differs from the stored one, as in another currency. The MFE and MAE have been
    // told by now, so the farther 180 and -40 are left out.
    saveList(trade({ maxOpenProfit: 180, maxOpenLoss: -40, grossPnl: 100 }));
    expect(listTrades(journal)).toMatchObject([{ maxOpenProfit: 90, maxOpenLoss: -20 }]);
  });

  it('take the stop that the study writes last, but no other in its place', () => {
    saveStudy(fromStudy({ stopPrice: null }));
    // 4990 fills the empty stop. After that 4995 is taken for a moved stop, and the first one
    // stays.
    for (const stopPrice of [4990, 4995]) saveStudy(fromStudy({ stopPrice }));
    expect(listTrades(journal)).toMatchObject([{ stopPrice: 4990 }]);
  });

  it.each([{ saveFirst: saveList }, { saveFirst: saveStudy }])(
    'keep the stop that tells the risk when it is moved beyond the entry',
    ({ saveFirst }) => {
      // For a long trade from 5000 a stop at 5003 secures a profit and tells no risk. It comes
      // first, so 4990 has to take its place.
      for (const stopPrice of [5003, 4990]) saveFirst(fromStudy({ stopPrice }));
      // The last 5003 checks the other direction: once 4990 is stored, a stop beyond the entry
      // can't push it out.
      for (const stopPrice of [5003, 4990, 5003]) saveStudy(fromStudy({ stopPrice }));
      expect(listTrades(journal)).toMatchObject([{ stopPrice: 4990 }]);
    },
  );
  // The study's entry is at 0.4 seconds, so a list time one second later is 0.6 seconds away and
  // still fits, while two seconds later is 1.6 away and doesn't. A stored trade can answer for
  // only one listed trade.
  it.each([
    { name: 'the study first, the list later', first: [fromStudy()], later: [trade()], added: 0 },
    { name: 'a second later', first: [fromStudy()], later: [trade({ entryTime: '2024-06-03T09:30:01' })], added: 0 },
    { name: 'two seconds later', first: [fromStudy()], later: [trade({ entryTime: '2024-06-03T09:30:02' })], added: 1 },
    { name: 'another price', first: [fromStudy()], later: [trade({ entryPrice: 5000.25 })], added: 1 },
    {
      name: 'an average that the list rounds',
      first: [fromStudy({ entryPrice: 5000.125 })],
      later: [trade({ entryPrice: 5000.13 })],
      added: 0,
    },
    {
      name: 'the same average beside a result in euros',
      first: [fromStudy({ entryPrice: 5000.125, grossPnl: 43.75 })],
      later: [trade({ entryPrice: 5000.13, grossPnl: 40.25 })],
      added: 0,
    },
    {
      name: 'the averages of a simulation in euros',
      first: [fromStudy({ isSim: true, entryPrice: 5000.125, exitPrice: 5001.125 })],
      later: [trade({ isSim: true, entryPrice: 5000.13, exitPrice: 5001.13, grossPnl: 46 })],
      added: 0,
    },
    { name: 'one stored trade for two', first: [fromStudy()], later: [trade(), trade()], added: 1 },
  ])('$name: $added added', ({ first, later, added }) => {
    saveStudy(...first);
    expect(saveList(...later).added).toBe(added);
  });

  it('are one trade when the list comes after another journal’s export, which has whole seconds', () => {
    const exact = { entryTime: '2024-06-03T09:30:00.400' };
    saveTrades(journal, [trade()], 'trades_export.json');
    expect(saveList(trade(exact))).toMatchObject({ added: 0, duplicates: 1 });
    deleteTrades(journal, ids());
    purgeTrades(journal, [1]);
    expect(saveList(trade(exact))).toMatchObject({ added: 0, blocked: 1 });
  });

  describe('where another journal’s export has', () => {
    const saveExport = (...trades: ImportedTrade[]) => saveTrades(journal, trades, 'trades_export.json');
    // Entry time and price are the same for all three, so only the exit price tells them apart.
    const scalps = [5001, 5002, 5003].map((exitPrice) => trade({ exitPrice }));
    const exits = () =>
      listTrades(journal)
        .map(({ exitPrice }) => exitPrice)
        .sort();

    it.each([
      { name: 'the first', exported: [0] },
      { name: 'the second', exported: [1] },
      { name: 'the last two', exported: [1, 2] },
    ])('only $name of equal scalps, the list adds the others', ({ exported }) => {
      saveExport(...exported.flatMap((place) => scalps[place] ?? []));
      // With only the second one exported, the list adds two and finds one. Pairing by order alone
      // would leave 5002 twice and 5001 missing, which the next check would show.
      expect(saveList(...scalps)).toMatchObject({ added: 3 - exported.length, duplicates: exported.length });
      expect(exits()).toEqual([5001, 5002, 5003]);
      expect(saveList(...scalps)).toMatchObject({ added: 0, duplicates: 3 });

      deleteTrades(journal, ids().slice(0, 1));
      const left = exits();
      expect(saveList(...scalps)).toMatchObject({ added: 0, duplicates: 2, blocked: 1 });
      // All ids are given, but only the deleted trade goes: the next save still finds the two live
      // ones.
      purgeTrades(journal, [1, 2, 3]);
      expect(saveList(...scalps)).toMatchObject({ added: 0, duplicates: 2, blocked: 1 });
      expect(exits()).toEqual(left);
    });

    it.each([
      { clock: 'whole seconds', listed: scalps },
      {
        clock: 'milliseconds',
        listed: scalps.map((scalp, place) => ({ ...scalp, entryTime: `${scalp.entryTime}.${place}` })),
      },
    ])('one of equal scalps that was removed for good, a list with $clock adds only the others', ({ listed }) => {
      // Only the scalp that ends at 5002 was ever stored. Its exit must decide which of the three
      // stays out, as the entries hardly differ.
      saveExport(...scalps.slice(1, 2));
      deleteTrades(journal, [1]);
      purgeTrades(journal, [1]);
      expect(saveList(...listed)).toMatchObject({ added: 2, blocked: 1 });
      expect(exits()).toEqual([5001, 5003]);
    });

    // The rounded price is what the export stored. The exact 6000.0833 lies 0.0033 from 6000.08,
    // while 6000.21 lies 0.13 away and is another entry. For CL the distances are 0.005 and 0.01.
    it.each([
      { save: saveList, symbol: 'ES', rounded: 6000.08, exact: 6000 + 0.25 / 3, other: 6000.21 },
      { save: saveStudy, symbol: 'ES', rounded: 6000.08, exact: 6000 + 0.25 / 3, other: 6000.21 },
      { save: saveList, symbol: 'CL', rounded: 70.01, exact: 70.005, other: 70 },
    ])('$rounded for an average entry of $exact, it is the same trade', ({ save, symbol, rounded, exact, other }) => {
      const scaledIn = (entryPrice: number) => trade({ symbol, quantity: 6, entryPrice });
      saveExport(scaledIn(rounded));
      expect(save(scaledIn(exact))).toMatchObject({ added: 0, duplicates: 1 });
      deleteTrades(journal, [1]);
      purgeTrades(journal, [1]);
      expect(save(scaledIn(exact))).toMatchObject({ added: 0, blocked: 1 });
      expect(save(scaledIn(other))).toMatchObject({ added: 1 });
    });

    it('only a part of the exits, it is the same trade', () => {
      // The quantities differ, 2 against 3, but entry and result agree, and that is enough here.
      saveExport(trade({ quantity: 2, grossPnl: 150 }));
      expect(saveList(trade({ quantity: 3, grossPnl: 150 }))).toMatchObject({ added: 0, duplicates: 1 });
    });

    it('a micro under its full size, the list names it', () => {
      const micro = trade({ entryTime: '2024-06-03T09:30:00.400', symbol: 'MES', grossPnl: 5 });
      // It has the symbol under which the export stored the micro and comes first in the list, so
      // a match by symbol alone would pair the wrong two.
      const fullSize = { ...micro, symbol: 'ES', exitPrice: 5002, grossPnl: 100 };
      // The export calls the micro ES. Its result of 5 is the only hint that it isn't the
      // full-size trade.
      saveExport(trade({ grossPnl: 5 }));
      expect(saveList(fullSize, micro)).toMatchObject({ added: 1, duplicates: 1 });
      // The stored trade was renamed to MES, because its result equals that of the listed micro
      // and ES is the market root of that symbol.
      expect(
        listTrades(journal)
          .map(({ symbol, grossPnl }) => `${symbol} ${grossPnl}`)
          .sort(),
      ).toEqual(['ES 100', 'MES 5']);
      deleteTrades(journal, [1]);
      purgeTrades(journal, [1]);
      // Id 1 is the renamed micro. Its removal blocks the micro only, and the full-size trade
      // remains a duplicate.
      expect(saveList(fullSize, micro)).toMatchObject({ duplicates: 1, blocked: 1 });
    });
  });

  // An id alone decides nothing: the same id on another day with another quantity is a new trade,
  // and a missing id doesn't make a known trade new. An hour's shift is accepted where the id is
  // the same.
  it.each([
    {
      name: 'the next part of an order, whose first one was sold by then',
      again: { sourceId: '7|x2', entryTime: '2024-06-03T09:30:20.400' },
      added: 1,
    },
    {
      name: 'reported by another installation whose clock is behind',
      again: { sourceId: '9|x1', entryTime: '2024-06-03T09:29:57.400' },
      added: 0,
    },
    { name: 'taken again in a replay', again: { sourceId: '9|x2' }, added: 1 },
    { name: 'reported by another installation', again: { sourceId: '9|x1' }, added: 0 },
    { name: 'with the id of another replay’s execution', again: { sourceId: '9|x1', isSim: true }, added: 1 },
    { name: 'reported before executions had ids', again: { sourceId: '7|1717407000400' }, added: 0 },
    { name: 'without an id', again: { sourceId: '' }, added: 0 },
    { name: 'read in another time zone', again: { entryTime: '2024-06-03T10:30:00.400' }, added: 0 },
    { name: 'an order id that another trade has', again: { entryTime: '2024-06-04T09:30:00', quantity: 2 }, added: 1 },
  ])('within the study, $name: $added added', ({ again, added }) => {
    saveStudy(fromStudy());
    expect(saveStudy(fromStudy(again)).added).toBe(added);
  });

  it('are the same in another time zone, once the study has reported them', () => {
    saveList(trade());
    // This report matches the listed trade and leaves its id on it. Without that, the report an
    // hour later could not be told from another trade.
    saveStudy(fromStudy());
    const [id = 0] = ids();
    const moved = fromStudy({ entryTime: '2024-06-03T10:30:00.400' });
    expect(saveStudy(moved)).toMatchObject({ added: 0, duplicates: 1 });
    deleteTrades(journal, [id]);
    purgeTrades(journal, [id]);
    // The id must outlive the trade, since the time no longer fits.
    expect(saveStudy(moved)).toMatchObject({ added: 0, blocked: 1 });
  });

  const rates = { ...DEFAULT_COMMISSION_SETTINGS, defaultRate: 1.5 };
  it.each([
    { name: 'the list’s', expected: 4.2 },
    { name: 'by the rates where they come first', settings: { ...rates, useImported: false }, expected: 1.5 },
    { name: 'the list’s in the place of the rates', settings: rates, expected: 4.2 },
    { name: 'the one that the trader typed', typed: 3, expected: 3 },
  ])('have the same commission whichever came first: $name', ({ settings = {}, typed = null, expected }) => {
    // A row without settings keeps the defaults, and only the second one puts the rates before the
    // commission that a list tells.
    setCommissionSettings(journal, { ...DEFAULT_COMMISSION_SETTINGS, ...settings });
    const listed = trade({ commission: 4.2 });
    saveStudy(fromStudy());
    updateJournalFields(journal, ids()[0] ?? 0, { commissionOverride: typed });
    saveList(listed);
    // Sim2 gets the trade from the list alone, Sim1 from the study and then the list. Equal
    // commissions in both show that the order has no effect.
    saveList({ ...listed, account: 'Sim2' });
    expect(listTrades(journal).find(({ account }) => account === 'Sim1')?.commission).toBe(expected);
    // A typed commission belongs to the Sim1 trade only, so the two accounts can be compared only
    // without one.
    if (typed === null) expect(listTrades(journal).map(({ commission }) => commission)).toEqual([expected, expected]);
  });

  // Six scalps fall within 0.8 seconds at one price, so time and entry fit several of them at
  // once. Their results, 0 to 250 in steps of 50, tell which is which.
  it('are each one trade when scalps at one price follow within a second', () => {
    const clocks = ['.1', '.3', '.5', '.7', '.8', '.9'];
    const listed = clocks.map((clock, index) =>
      trade({ entryTime: `2024-06-03T09:30:00${clock}`, exitPrice: 5000 + index, grossPnl: index * 50 }),
    );
    const reported = listed.map((scalp, index) => ({ ...scalp, sourceId: `${index}|x${index}` }));
    const results = () => listTrades(journal).map(({ grossPnl }) => grossPnl / 50);
    saveList(...listed.slice(2, 5));
    // The list had brought only the third to the fifth. The study must find those three and add
    // the ones around them.
    expect(saveStudy(...reported)).toMatchObject({ added: 3, duplicates: 3 });
    expect(results().sort()).toEqual([0, 1, 2, 3, 4, 5]);
    expect(saveStudy(...reported.toReversed())).toMatchObject({ added: 0 });
    expect(saveList(...listed)).toMatchObject({ added: 0 });

    const [first = 0] = ids();
    deleteTrades(journal, [first]);
    purgeTrades(journal, [first]);
    // The removed scalp is blocked by itself alone. A seventh one, in the midst of the others at
    // 0.4 seconds, is new and must not be taken for it.
    expect(saveStudy(...reported, { ...fromStudy(), sourceId: '6|x6' })).toMatchObject({ added: 1, blocked: 1 });
  });

  it.each([
    { name: 'the list first', saves: [saveList, saveStudy] },
    { name: 'the study first', saves: [saveStudy, saveList] },
  ])('are one trade that the study names, where a list calls a flat micro by its full size: $name', ({ saves }) => {
    // With a result of 0 a micro looks just like its full size, so the list can't tell the symbol
    // and only the study can.
    const flat = { exitPrice: 5000, grossPnl: 0 };
    const micro = fromStudy({ ...flat, symbol: 'MES', contract: 'MESU4' });
    for (const save of saves) save(save === saveStudy ? micro : trade(flat));
    expect(listTrades(journal)).toMatchObject([{ symbol: 'MES' }]);
  });

  it('are recognised after a correction by hand', () => {
    saveList(trade());
    const [id = 0] = ids();
    const exits = [{ quantity: 1, price: 5001, time: '2024-06-03T09:35:00' }];
    const typed = { grossPnl: null, maxOpenProfit: null, maxOpenLoss: null };
    // The correction moves the entry from 5000 to 5000.25, a price at which the study's report
    // would otherwise be another trade.
    const draft = { ...trade({ entryPrice: 5000.25 }), ...typed, symbol: 'ESU4', exits };
    editTrade(journal, id, draft);
    expect(saveStudy(fromStudy())).toMatchObject({ added: 0, duplicates: 1 });

    deleteTrades(journal, [id]);
    purgeTrades(journal, [id]);
    // The trace of a purged trade has to know it by its imported price, not by the corrected one.
    expect(saveStudy(fromStudy())).toMatchObject({ added: 0, blocked: 1 });
  });

  it('stay out when the trader deleted them or removed them for good', () => {
    saveList(trade());
    const [id = 0] = ids();
    deleteTrades(journal, [id]);
    expect(saveStudy(fromStudy())).toMatchObject({ added: 0, blocked: 1 });
    purgeTrades(journal, [id]);
    expect(saveStudy(fromStudy())).toMatchObject({ added: 0, blocked: 1 });
  });

  it('stay out when the study had named only one of two scalps that follow within a second', () => {
    const scalps = (...clocks: string[]) => clocks.map((clock) => trade({ entryTime: `2024-06-03T09:30:${clock}` }));
    const reported = scalps('01.200', '01.300').map((scalp, index) => ({ ...scalp, sourceId: `${index}|x` }));
    saveList(...scalps('00.400', '01'));
    // Only one of the two stored trades gets an id from this. The other can later be known by its
    // time and price alone.
    saveStudy(...reported.slice(0, 1));
    deleteTrades(journal, ids());
    purgeTrades(journal, [1, 2]);
    // The first report is known by its id. The second, at 01.300, is 0.3 and 0.9 seconds from the
    // two removed trades, so whichever is left over still fits it.
    expect(saveStudy(...reported)).toMatchObject({ added: 0, blocked: 2 });
  });

  // The study's times are 0.4 seconds after the list's. If the listed 02 took the one at 01.4 and
  // 01 the one at 00.4, then 00 would be left with 02.4, too far away, and would come back.
  it('stay out, scalps a second apart too, when a list brings them newest first', () => {
    const scalps = ['00', '01', '02'].map((second) => trade({ entryTime: `2024-06-03T09:30:${second}` }));
    saveStudy(
      ...scalps.map((scalp, index) => ({ ...scalp, sourceId: `${index}|x`, entryTime: `${scalp.entryTime}.400` })),
    );
    deleteTrades(journal, ids());
    purgeTrades(journal, [1, 2, 3]);
    expect(saveList(...scalps.toReversed())).toMatchObject({ added: 0, blocked: 3 });
  });
});

it('deletes what comes in for a deleted account with it', () => {
  saveList(trade());
  deleteAccount(journal, 'Sim1');
  // The trade counts as added, though it goes straight to the deleted ones and never shows in the
  // list.
  expect(saveList(trade({ entryTime: '2024-06-04T09:30:00' })).added).toBe(1);
  expect(ids()).toEqual([]);
});

describe('a trade without a stop', () => {
  const lead = trade({ account: 'A', stopPrice: 4990 });
  const at = (clock: string) => ({ ...lead, entryTime: `2024-06-03T${clock}` });
  // Two ticks above the lead's entry of 5000, which is still near enough. The case with 4999.75
  // makes it three.
  const follower = trade({ account: 'B', entryPrice: 5000.5 });
  // Trades at the very same moment are asked first. Only without one do those within a second
  // count: 0.9 seconds earlier fits and 1.1 doesn't. They must agree on the stop, and being nearer
  // gives no preference.
  it.each([
    { name: 'takes that of the same trade in another account', others: [lead], expected: [4990, 'A'] },
    { name: 'names the first account of several', others: [{ ...lead, account: 'C' }, lead], expected: [4990, 'A'] },
    { name: 'takes none when they differ', others: [lead, { ...lead, account: 'C', stopPrice: 4980 }] },
    { name: 'takes none from three ticks away', others: [{ ...lead, entryPrice: 4999.75 }] },
    { name: 'takes none from above its own entry', others: [{ ...lead, stopPrice: 5010 }] },
    { name: 'takes that of one entered a moment earlier', others: [at('09:29:59.100')], expected: [4990, 'A'] },
    {
      name: 'takes that of its very moment first',
      others: [lead, { ...at('09:30:00.100'), account: 'C', stopPrice: 4980 }],
      expected: [4990, 'A'],
    },
    {
      name: 'takes none when those around it differ, be one of them nearer',
      others: [at('09:29:59.800'), { ...at('09:30:00.100'), stopPrice: 4980 }],
    },
    { name: 'takes none from more than a second away', others: [at('09:29:58.900')] },
  ])('$name', ({ others, expected = [null, null] }) => {
    // The follower comes first in the batch, so its stop can be found only once the trades after
    // it are stored too.
    saveList(follower, ...others);
    const stored = listTrades(journal).find(({ account }) => account === 'B');
    expect([stored?.stopPrice, stored?.stopCopiedFrom]).toEqual(expected);
  });

  it('loses the copy when a third account disagrees later', () => {
    saveList(follower, lead);
    // A copied stop isn't settled: with 4990 and 4980 at the same moment there is no single answer
    // left, so the copy is taken back.
    saveList({ ...lead, account: 'C', stopPrice: 4980 });
    expect(listTrades(journal).find(({ account }) => account === 'B')?.stopPrice).toBeNull();
  });
});
