import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { IPC_CHANNELS } from '../../bridge/channels';
import { askAhead, kestrune } from '../../bridge/client';
import { encodeArguments } from '../../bridge/codec';
import { PACKED_HEADER, PART_REQUEST, PARTS_MARK, requestedChannel } from '../../bridge/wire';
import { type Journal, openDatabase } from '../store/database';
import { journalState } from '../store/journalState';
import { writeSetting } from '../store/settings';
import { type BridgeServer, createBridgeServer } from './bridgeServer';

let folder = '';
let journal: Journal;
let other: Journal;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'kestrune-bridge-'));
  journal = openDatabase(join(folder, 'kestrune.db'));
  other = openDatabase(join(folder, 'kestrune.db'));
});
afterEach(() => {
  journal.close();
  other.close();
  rmSync(folder, { recursive: true, force: true });
});

/** The page's end of the bridge asks this one. */
function connect(bridge: BridgeServer): void {
  vi.stubGlobal('fetch', async (path: string, { body }: { body: string }) => {
    const { ok, text, packed } = await bridge.answer(requestedChannel(path) ?? '', body);
    const headers: HeadersInit = packed ? { [PACKED_HEADER]: 'gzip' } : {};
    return new Response(packed ? new Uint8Array(packed) : text, { status: ok ? 200 : 500, headers });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
}

it.each([
  { name: 'a list made ready ahead goes to the first request only', change: () => {}, lists: ['first', 'second'] },
  {
    name: 'it is read anew when the journal changed here',
    change: () => writeSetting(journal, 'excursions', {}),
    lists: ['second', 'third'],
  },
  {
    name: 'it is read anew when another program changed the journal',
    change: () => writeSetting(other, 'excursions', {}),
    lists: ['second', 'third'],
  },
  {
    name: 'it is read anew when a backup has taken the journal’s place',
    change: (bridge: BridgeServer) => bridge.dropAhead(),
    lists: ['second', 'third'],
  },
])('$name', async ({ change, lists }) => {
  const bridge = createBridgeServer();
  connect(bridge);
  const notes = ['first', 'second', 'third'].values();
  const read = () => [{ note: notes.next().value }];
  Reflect.apply(bridge.handle, undefined, [IPC_CHANNELS.listTrades, read]);
  bridge.workAhead(
    IPC_CHANNELS.listTrades,
    () => [read],
    () => journalState(journal),
  );
  bridge.pageLoads();
  askAhead('listTrades');
  // The page has fetched the list by now, but doesn't listen yet.
  await new Promise((resolve) => setTimeout(resolve, 50));
  change(bridge);
  for (const note of lists) expect(await kestrune.listTrades()).toEqual([{ note }]);
});

it('a page asks by itself when no list is ready', async () => {
  const bridge = createBridgeServer();
  connect(bridge);
  Reflect.apply(bridge.handle, undefined, [IPC_CHANNELS.listTrades, () => [{ id: 1 }]]);
  askAhead('listTrades');
  expect(await kestrune.listTrades()).toEqual([{ id: 1 }]);
});

it('keeps no part of a list that an earlier page has not fetched', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const bridge = createBridgeServer();
  Reflect.apply(bridge.handle, undefined, [IPC_CHANNELS.listTrades, () => new Array(6000).fill(null)]);
  const { text } = await bridge.answer(IPC_CHANNELS.listTrades, '[]');
  const [first, second] = JSON.parse(text.slice(PARTS_MARK.length));
  expect(await bridge.answer(PART_REQUEST, encodeArguments([first]))).toMatchObject({ ok: true });
  bridge.pageLoads();
  expect(await bridge.answer(PART_REQUEST, encodeArguments([second]))).toMatchObject({ ok: false });
});

it('brings a long list to the page whole and in order', async () => {
  const bridge = createBridgeServer();
  const trades = Array.from({ length: 6000 }, (_, id) => ({ id, note: `Note ${id}`, stopPrice: id % 2 ? id : null }));
  Reflect.apply(bridge.handle, undefined, [IPC_CHANNELS.listTrades, () => trades]);
  connect(bridge);
  expect(await kestrune.listTrades()).toEqual(trades);
});
