import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { IPC_CHANNELS } from '../../bridge/channels';
import { kestrune } from '../../bridge/client';
import { encodeArguments } from '../../bridge/codec';
import { PART_REQUEST, PARTS_MARK, requestedChannel } from '../../bridge/wire';
import { type Journal, openDatabase } from '../store/database';
import { journalState } from '../store/journalState';
import { writeSetting } from '../store/settings';
import { createBridgeServer } from './bridgeServer';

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

it.each([
  { name: 'gives work done ahead to the first request only', change: () => {}, calls: [1, 2] },
  {
    name: 'does it anew when the journal changed here',
    change: () => writeSetting(journal, 'excursions', {}),
    calls: [2, 3],
  },
  {
    name: 'does it anew when another program changed the journal',
    change: () => writeSetting(other, 'excursions', {}),
    calls: [2, 3],
  },
])('$name', async ({ change, calls }) => {
  const bridge = createBridgeServer();
  let called = 0;
  bridge.handle(IPC_CHANNELS.listTrades, () => {
    called += 1;
    return [];
  });
  bridge.workAhead(IPC_CHANNELS.listTrades, () => journalState(journal));
  change();

  const seen: number[] = [];
  for (const _ of calls) {
    expect(await bridge.answer(IPC_CHANNELS.listTrades, '[]')).toEqual({ ok: true, text: '[]' });
    seen.push(called);
  }
  expect(seen).toEqual(calls);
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
  vi.stubGlobal('fetch', async (path: string, { body }: { body: string }) => {
    const { ok, text } = await bridge.answer(requestedChannel(path) ?? '', body);
    return new Response(text, { status: ok ? 200 : 500 });
  });
  onTestFinished(() => void vi.unstubAllGlobals());
  expect(await kestrune.listTrades()).toEqual(trades);
});
