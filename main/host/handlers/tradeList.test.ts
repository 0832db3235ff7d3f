/*
 * Checks that the trade list the page keeps up to date stays equal to a full read of the journal.
 * The first test makes random changes through the store's functions and compares after each step;
 * the others cover a journal that is replaced and a long list read in parts while trades change.
 * serve links the two sides: the page's requests go to the current bridge, their channels are
 * noted in asked, and they fail while isFailing is set.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setImmediate } from 'node:timers/promises';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { IPC_CHANNELS } from '../../../bridge/channels';
import { createTradeList } from '../../../bridge/tradeList';
import { DEFAULT_COMMISSION_SETTINGS } from '../../../shared/accounts/commissions';
import { draftOf } from '../../../shared/trades/draft';
import { seededRandom } from '../../../shared/values/seededRandom';
import { saveImport } from '../../sierra/saveImport';
import {
  AccountError,
  deleteAccount,
  purgeAccounts,
  renameAccount,
  restoreAccounts,
  setAccountSim,
} from '../../store/accounts/accounts';
import { applyCommissionChanges, planRecompute } from '../../store/accounts/commissions';
import { type Journal, openDatabase } from '../../store/database';
import { STUDY_SOURCE } from '../../store/matching/storedFills';
import { addScreenshot, deleteScreenshot, listScreenshots, purgeDeletedScreenshots } from '../../store/screenshots';
import { writeSetting } from '../../store/settings';
import { purgeTagItems, restoreTagItems } from '../../store/tags/deletedTagItems';
import { applyTagCommand } from '../../store/tags/tagCommands';
import { listTagGroups, TagError } from '../../store/tags/tagLists';
import { setTradeTag } from '../../store/tags/tagMarks';
import { importedTrade, saveTestTrade } from '../../store/testJournal';
import { deleteTrades, purgeTrades, restoreTrades } from '../../store/trades/deletedTrades';
import { editTrade, resetTradeEdits } from '../../store/trades/handEntry';
import { appendJournalNote, updateJournalFields } from '../../store/trades/journalFields';
import { getTrade, listTrades } from '../../store/trades/trades';
import { setTradeValue, TradeValueError } from '../../store/trades/tradeValues';
import { inTransaction } from '../../store/transaction';
import { type BridgeServer, createBridgeServer } from '../bridgeServer';
import { connectPage } from '../testBridge';
import { registerTradeListHandlers } from './tradeList';

let folder = '';
let journal: Journal;
let bridge: BridgeServer;
/**
 * Holds each connection opened, a second one to the same file included, so that all are closed
 * before the folder is removed.
 */
const open: Journal[] = [];
/**
 * Channels in the order they were asked, repeats included, so that a test can count requests.
 */
const asked: string[] = [];
let isFailing = false;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-list-'));
  asked.length = 0;
  isFailing = false;
  journal = serve('kestrune.db');
});
afterEach(() => {
  // splice(0) empties the list while handing out its entries, so the next test doesn't close them
  // again.
  for (const each of open.splice(0)) each.close();
  rmSync(folder, { recursive: true, force: true });
});

/**
 * Uses a file, not a journal in memory, so that two connections can share one journal.
 */
function openFile(name: string): Journal {
  const opened = openDatabase(join(folder, name));
  open.push(opened);
  return opened;
}

/** Has the page ask this journal from now on, as after a restore. */
function serve(name: string): Journal {
  const served = openFile(name);
  bridge = createBridgeServer();
  registerTradeListHandlers({ journal: served, handle: bridge.handle });
  connectPage({
    async answer(channel, text) {
      asked.push(channel);
      return isFailing ? { ok: false, text: '' } : bridge.answer(channel, text);
    },
  });
  return served;
}

/**
 * The fixed seed repeats the same draws in each run, so a failure can be reproduced. All tests
 * here share the generator: a draw added or removed shifts those after it.
 */
const random = seededRandom(20);
const draw = (count: number) => Math.floor(random() * count);
/**
 * null counts as a proper entry; only undefined is refused. An empty array ends there, as draw(0)
 * gives 0 and nothing stands at that place.
 */
function pick<Entry>(entries: readonly Entry[]): Entry {
  const entry = entries[draw(entries.length)];
  if (entry === undefined) throw new Error('Nothing to pick from');
  return entry;
}

/**
 * Trades saved before the first step, so that the early changes have something to work on.
 */
const SOME = 40;
const ACCOUNTS = ['Sim1', 'Live', 'Eval'];

/** Trades taken at the same moments in several accounts, so that stops are copied between them. */
function someTrades(): ReturnType<typeof importedTrade>[] {
  return Array.from({ length: 1 + draw(5) }, () => {
    // Five days and five minutes make 25 possible moments, so trades often coincide. Draws of 2
    // and 4 give 2024-06-03T09:34:00.
    const entryTime = `2024-06-0${1 + draw(5)}T09:3${draw(5)}:00`;
    // null stands twice, so about two trades in three come without a stop.
    const stopPrice = pick([null, null, 4990]);
    const note = pick(['', '', 'Setup: Pullback', 'ATR = 4']);
    return importedTrade({
      account: pick(ACCOUNTS),
      entryTime,
      exitTime: entryTime,
      stopPrice,
      note,
      quantity: 1 + draw(3),
    });
  });
}

type Change = (
  on: Journal,
  ids: { id: number; others: number[]; account: string; tagId: number; groupId: number },
) => unknown;

/** What the program does to its journal, each on things drawn by chance. */
const CHANGES: Readonly<Record<string, Change>> = {
  import: (on) => saveImport(on, someTrades(), 'TradesList.txt', true),
  'trades reported by the study': (on) => saveImport(on, someTrades(), STUDY_SOURCE, false),
  'a note': (on, { id }) => updateJournalFields(on, id, { journalNote: `Note ${draw(9)}`, bookmarked: draw(2) === 1 }),
  'notes on several': (on, { others }) => appendJournalNote(on, others, 'and out'),
  'a typed stop': (on, { id }) => updateJournalFields(on, id, { stopOverride: pick([null, 4995]) }),
  'an edit': (on, { id }) => {
    const trade = getTrade(on, id);
    if (trade) editTrade(on, id, { ...draftOf(trade), entryPrice: 4990 + draw(9), account: pick(ACCOUNTS) });
  },
  'a reset': (on, { id }) => resetTradeEdits(on, id),
  'a tag': (on, { id, tagId }) => setTradeTag(on, { tradeId: id, tagId, selected: draw(3) > 0, score: null }),
  'a deleted item': (on, { tagId }) => applyTagCommand(on, { type: 'deleteTag', tagId }),
  'a deleted list': (on, { groupId }) => applyTagCommand(on, { type: 'deleteGroup', groupId }),
  'restored items and lists': (on, { tagId, groupId }) => restoreTagItems(on, { tagIds: [tagId], groupIds: [groupId] }),
  'purged items': (on, { tagId }) => purgeTagItems(on, { tagIds: [tagId], groupIds: [] }),
  'a value': (on, { id }) => setTradeValue(on, id, pick(['ATR', 'RSI']), pick([null, draw(9)])),
  'a screenshot': (on, { id }) =>
    addScreenshot(on, { parent: { tradeId: id }, fileName: `${random()}.png`, capturedAt: '2024-06-01T10:00:00' }),
  'a deleted screenshot': (on, { id }) => {
    for (const shot of listScreenshots(on, { tradeId: id })) deleteScreenshot(on, shot.id);
  },
  'purged screenshots': (on) => purgeDeletedScreenshots(on, [1, 2, 3]),
  'a renamed account': (on, { account }) => renameAccount(on, account, `${account} ${draw(9)}`),
  'an account that is simulated': (on, { account }) => setAccountSim(on, account, draw(2) === 1),
  'a deleted account': (on, { account }) => deleteAccount(on, account),
  'restored accounts': (on) => restoreAccounts(on, ACCOUNTS),
  'a purged account': (on, { account }) => purgeAccounts(on, [account]),
  'deleted trades': (on, { others }) => deleteTrades(on, others),
  'restored trades': (on, { others }) => restoreTrades(on, others),
  'purged trades': (on, { others }) => purgeTrades(on, others),
  commissions: (on) => {
    const settings = { ...DEFAULT_COMMISSION_SETTINGS, useImported: false, defaultRate: draw(5) };
    applyCommissionChanges(on, planRecompute(on, settings).changes);
  },
  'price data': (on, { others }) =>
    on.prepare('UPDATE trades SET price_mfe = ?, price_mae = -5 WHERE id = ?').run(draw(99), pick(others)),
  'the source of MFE and MAE': (on) => writeSetting(on, 'excursions', { source: pick(['import', 'price']) }),
  'a change that is taken back': (on, { id }) => {
    // The throw inside the transaction must take the note back, so 'never' may not show up in the
    // page's list. The error ends in expect, and the caller sees an ordinary change.
    expect(() =>
      inTransaction(on, () => {
        appendJournalNote(on, [id], 'never');
        throw new Error('taken back');
      }),
    ).toThrow('taken back');
  },
};

/**
 * Errors by which the store turns down a change that doesn't fit the things drawn. Any other error
 * fails the test.
 */
const REFUSALS = [AccountError, TagError, TradeValueError];

function changeSomething(on: Journal): string {
  // Read straight from the table, so a deleted trade that still has its row can be drawn too, as
  // restoring and purging need.
  const all = on.prepare<[], number>('SELECT id FROM trades').pluck().all();
  // Purges can empty the table; a new trade keeps pick from throwing.
  if (all.length === 0) all.push(saveTestTrade(on));
  const name = pick(Object.keys(CHANGES));
  // Drawn one by one, so an id may occur twice and the store gets lists with duplicates as well.
  const others = Array.from({ length: 4 }, () => pick(all));
  const group = pick(listTagGroups(on));
  // The 1 among the tag ids leaves pick an entry even when the group has no tags. It may belong to
  // another group or to no tag at all.
  const ids = {
    id: others[0] ?? 0,
    others,
    account: pick(ACCOUNTS),
    groupId: group.id,
    tagId: pick([...group.tags.map((tag) => tag.id), 1]),
  };
  try {
    CHANGES[name]?.(on, ids);
  } catch (error) {
    // A refused change still returns its name and counts as tried: the list has to be right after
    // a refusal too.
    if (!REFUSALS.some((refusal) => error instanceof refusal)) throw error;
  }
  return name;
}

it('keeps the page’s list as a fresh start would read it, whatever changes', async () => {
  for (let trade = 0; trade < SOME; trade += 1) saveTestTrade(journal);
  const load = createTradeList();
  // A second connection to the served file, so some changes reach the journal without passing
  // through the served connection.
  const other = openFile('kestrune.db');
  const seen = new Set<string>();
  for (let step = 0; step < 250; step += 1) {
    // Up to three changes a step, sometimes none, so loads with nothing new are covered. journal
    // stands three times in four, so about a quarter of the changes come from the other
    // connection.
    const changes = Array.from({ length: draw(4) }, () => changeSomething(pick([journal, journal, journal, other])));
    for (const change of changes) seen.add(change);
    const way = pick(['calm', 'overtaken', 'failed']);
    if (way === 'overtaken') {
      // Starts a load without waiting for it, lets the event loop turn once, and then changes the
      // journal. The load below must still end up with that change.
      void load();
      await setImmediate();
      changes.push(changeSomething(journal));
    }
    if (way === 'failed') {
      // A load that failed must not lose anything: the next one has to bring the changes it
      // missed.
      isFailing = true;
      await expect(load()).rejects.toThrow();
      isFailing = false;
    }
    const listed = await load();
    // The doubled call makes a new list and loads it from nothing. The message names the way and
    // the changes of this step, to find the culprit by.
    expect(listed, `${way}: ${changes.join(', ')}`).toEqual(await createTradeList()());
    // Compares with the store directly, in case both page lists go wrong in the same way.
    expect(listed).toEqual(listTrades(journal));
  }
  // Shows that each kind of change was drawn at least once. A new entry in CHANGES that never
  // comes up fails here.
  expect([...seen].sort()).toEqual(Object.keys(CHANGES).sort());
});

it('lists another journal that has taken the place of the first', async () => {
  saveTestTrade(journal);
  const load = createTradeList();
  await load();
  // The list made before is kept on purpose: it holds a trade of the first journal, which must be
  // gone from the next answer.
  const restored = serve('restored.db');
  const id = saveTestTrade(restored, { account: 'Restored' });
  expect(await load()).toEqual([getTrade(restored, id)]);
});

it('reads a long list once, and then only what changed meanwhile', async () => {
  // The months run from 01 to 09 and start over: place 0 falls in 2024-01, place 10 in 2024-02.
  // The quantity tells the trades apart.
  const trades = Array.from({ length: 2500 }, (_, place) =>
    importedTrade({ entryTime: `2024-0${1 + (place % 9)}-03T09:30:00`, quantity: 1 + place }),
  );
  saveImport(journal, trades, 'TradesList.txt', false);
  // As at the start of the program: the back end reads ahead, and the page asks before its window is there.
  bridge.answerAhead('listTrades', '');
  appendJournalNote(journal, [1], 'before the page is there');
  const load = createTradeList();
  // Not awaited yet, so that the changes in the loop can fall between the parts of the list.
  const loading = load();
  for (let turn = 0; turn < 30; turn += 1) {
    await setImmediate();
    appendJournalNote(journal, [1 + draw(trades.length)], 'meanwhile');
    deleteTrades(journal, [1 + draw(trades.length)]);
  }
  await loading;
  // Picks up what changed after the first load had its last answer; only then can the list be
  // compared with the journal.
  const first = await load();
  expect(first).toEqual(listTrades(journal));
  // Counts both loads, so it also shows that the second one asked for no further parts.
  expect(asked.filter((channel) => channel === IPC_CHANNELS.listMoreTrades)).toHaveLength(3); // 2500 in thousands

  const [edited, ...others] = first;
  updateJournalFields(journal, edited?.id ?? 0, { journalNote: 'changed' });
  const [again, ...unchanged] = await load();
  expect(again).toEqual({ ...edited, journalNote: 'changed' });
  // Compares identity, not content: a trade that didn't change must stay the very same object.
  expect(unchanged.every((trade, place) => trade === others[place])).toBe(true);
  // Nothing changes between these two loads, yet each must hand out an array of its own.
  expect(await load()).not.toBe(await load());
});
