/*
 * Runs the back end's bridge server against the real page client, so that a call passes through
 * encoding, dispatch to a handler and decoding of its answer. Where the raw answer matters, a test
 * calls the server directly instead. The tests cover what the server remembers between requests:
 * answers made ahead, parts of long lists and the ids of requests already heard. Each test builds
 * a server of its own, so none of that carries over.
 */
import { expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../bridge/channels';
import { kestrune } from '../../bridge/client';
import { encodeArguments } from '../../bridge/codec';
import { MESSAGE_BINDING, PART_REQUEST, PARTS_MARK } from '../../bridge/wire';
import { setFullDriveNotifier } from '../store/fullDrive';
import { setDashboardNotes } from '../store/settings';
import { fillJournal, openTestJournal } from '../store/testJournal';
import { createBridgeServer } from './bridgeServer';
import { connectPage } from './testBridge';

it('an answer made ahead goes to the first request like it, and to no other', async () => {
  const bridge = createBridgeServer();
  connectPage(bridge);
  let asked = 0;
  bridge.handle(IPC_CHANNELS.getWeeklyNote, (week) => {
    asked += 1;
    return `${week}: ${asked}`;
  });
  // The handler runs right here and counts 1, which is why the request for 'second' gets 2. The
  // first request for 'first' uses up the stored answer, so the next one runs the handler again
  // and gets 3.
  bridge.answerAhead('getWeeklyNote', 'first');
  expect(await kestrune.getWeeklyNote('second')).toBe('second: 2');
  expect(await kestrune.getWeeklyNote('first')).toBe('first: 1');
  expect(await kestrune.getWeeklyNote('first')).toBe('first: 3');
});

it('keeps no part of a list that an earlier page has not asked for', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const bridge = createBridgeServer();
  bridge.handle(IPC_CHANNELS.listNotedDays, () => new Array(6000).fill(''));
  // A list this long is answered with the mark and the keys of its parts, not with its items.
  const { text } = await bridge.answer(IPC_CHANNELS.listNotedDays, '[]');
  const [first, second] = JSON.parse(text.slice(PARTS_MARK.length));
  // Asked before the page loads but awaited after it: the part is taken at once, so clearing the
  // rest can't lose it.
  const asked = bridge.answer(PART_REQUEST, encodeArguments([first]));
  bridge.pageLoads();
  expect(await asked).toMatchObject({ ok: true });
  expect(await bridge.answer(PART_REQUEST, encodeArguments([second]))).toMatchObject({ ok: false });
});

it('names a full drive when a request fails of it', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const journal = openTestJournal();
  const told = vi.fn();
  setFullDriveNotifier(journal, told);
  const bridge = createBridgeServer();
  bridge.handle(IPC_CHANNELS.setDashboardNotes, (notes) => void setDashboardNotes(journal, String(notes)));
  connectPage(bridge);
  fillJournal(journal);
  await expect(kestrune.setDashboardNotes('long '.repeat(2000))).rejects.toThrow('full');
  expect(told.mock.calls).toEqual([[true]]);
});

it('brings a long list to the page whole and in order', async () => {
  const bridge = createBridgeServer();
  const trades = Array.from({ length: 6000 }, (_, id) => ({ id, note: `Note ${id}`, stopPrice: id % 2 ? id : null }));
  // Called through Reflect because these short records lack the fields that the handler's type
  // demands.
  Reflect.apply(bridge.handle, undefined, [IPC_CHANNELS.listDeletedTrades, () => trades]);
  connectPage(bridge);
  expect(await kestrune.listDeletedTrades()).toEqual(trades);
});

it('carries out the requests of an ending page once each, in the order in which they were made', async () => {
  let endPage = () => {};
  vi.stubGlobal('addEventListener', (_: string, listener: () => void) => {
    endPage = listener;
  });
  // The client must be loaded afresh, after the stub above, for its listener to be caught in
  // endPage.
  vi.resetModules();
  const { kestrune: page } = await import('../../bridge/client');
  const bridge = createBridgeServer();
  const stored: unknown[] = [];
  bridge.handle(IPC_CHANNELS.setDashboardNotes, (notes) => void stored.push(notes));
  connectPage(bridge);
  vi.stubGlobal(MESSAGE_BINDING, bridge.take);
  const send = fetch;
  const onTheWay: (() => void)[] = [];
  // Holds each request back until arrive() lets the oldest go; the page never gets an answer.
  vi.stubGlobal('fetch', (...request: Parameters<typeof fetch>) => {
    onTheWay.push(() => void send(...request));
    return new Promise(() => {});
  });
  const arrive = () => onTheWay.shift()?.();

  void page.setDashboardNotes('arrived, but not answered');
  void page.setDashboardNotes('on its way');
  await Promise.resolve();
  arrive();
  endPage();
  void page.setDashboardNotes('last words');
  // The second request comes late, after the ending page has already said it again; its id is
  // known by then, so it isn't stored twice.
  arrive();
  expect(stored).toEqual(['arrived, but not answered', 'on its way', 'last words']);
});
