/*
 * Drives registerUpdates through a real bridge server with a fake update client, and checks both
 * the answers and the statuses that are pushed. One helper wires the two together and records the
 * pushes in order; another makes a client whose steps succeed unless a test overrides them.
 * Requests with an answer go through ask, while an install is sent with bridge.take, so its effect
 * shows in the pushes.
 */
import { describe, expect, it } from 'vitest';
import type { UpdateStatus } from '../../shared/settings/updates';
import type { UpdateClient } from '../platform/updateClient';
import { createBridgeServer } from './bridgeServer';
import { registerUpdates } from './updates';

/**
 * A client implies a packaged program unless the second argument says otherwise: start(null) is a
 * development run, start(null, true) an installed copy without a feed.
 */
function start(updateClient: UpdateClient | null, packaged = updateClient !== null) {
  const bridge = createBridgeServer();
  const pushed: UpdateStatus[] = [];
  const send = (_channel: string, value: unknown) => void pushed.push(value as UpdateStatus);
  registerUpdates({ ...bridge, updateClient, host: { packaged }, send });
  // An empty answer isn't valid JSON, so it is read as null.
  const ask = async (verb: string) => JSON.parse((await bridge.answer(`updates:${verb}`, '[]')).text || 'null');
  return { bridge, pushed, ask };
}

function client(overrides: Partial<UpdateClient> = {}): UpdateClient {
  return { check: async () => '2.0.0', download: async () => {}, install: async () => {}, ...overrides };
}

describe('updates', () => {
  it('a development run has none and pushes nothing', async () => {
    const { ask, pushed } = start(null);
    expect(await ask('check')).toEqual({ state: 'unsupported' });
    await ask('download');
    expect(await ask('get-status')).toEqual({ state: 'unsupported' });
    expect(pushed).toEqual([]);
  });

  it('an installed program without a feed says that it has none', async () => {
    const { ask } = start(null, true);
    expect(await ask('check')).toEqual({ state: 'unsupported', message: expect.stringMatching(/can't update itself/) });
  });

  it('finds, downloads and installs a newer version', async () => {
    let installed = 0;
    // Takes the resolver of the install promise, so that the test decides when the installer
    // returns.
    let giveUp = () => {};
    const updateClient = client({
      download: async (progress) => progress(99.7),
      install() {
        installed += 1;
        return new Promise((resolve) => {
          giveUp = resolve;
        });
      },
    });
    const { ask, pushed, bridge } = start(updateClient);
    expect(await ask('check')).toEqual({ state: 'available', version: '2.0.0' });
    // The status is still 'available' here, and an install is passed over unless it is 'ready'.
    bridge.take('[["updates:install"]]');
    expect(installed).toBe(0);
    await ask('download');
    // The progress of 99.7 is floored to 99; only 'ready' tells that the download is complete.
    expect(pushed).toEqual([
      { state: 'checking' },
      { state: 'available', version: '2.0.0' },
      { state: 'downloading', version: '2.0.0', percent: 0 },
      { state: 'downloading', version: '2.0.0', percent: 99 },
      { state: 'ready', version: '2.0.0' },
    ]);
    // The first press sets installing before the client is called, so the second one returns
    // early.
    for (const _press of [1, 2]) bridge.take('[["updates:install"]]');
    expect(installed).toBe(1);
    expect(pushed.at(-1)).toEqual({ state: 'ready', version: '2.0.0', installing: true });
    // An install that resolves while the program still runs drops the installing mark, and the
    // update can be installed again.
    giveUp();
    await expect.poll(() => pushed.at(-1)).toEqual({ state: 'ready', version: '2.0.0' });
  });

  it('a failed check needs a new check, a failed download may be tried again', async () => {
    let checks = 0;
    let downloads = 0;
    const { ask } = start(
      client({
        check: async () => {
          checks += 1;
          if (checks === 1) throw new Error('offline');
          return '2.0.0';
        },
        download: async () => {
          downloads += 1;
          if (downloads === 1) throw new Error('offline');
        },
      }),
    );
    expect(await ask('check')).toMatchObject({ state: 'error', message: expect.stringMatching(/^Couldn't check/) });
    // The failed check left a status without a version, so this returns before it reaches the
    // client.
    await ask('download');
    expect(downloads).toBe(0);
    await ask('check');
    await ask('download');
    // A failed download keeps its version in the error, from which the next attempt can start.
    expect(await ask('get-status')).toMatchObject({ state: 'error', version: '2.0.0' });
    await ask('download');
    expect(await ask('get-status')).toEqual({ state: 'ready', version: '2.0.0' });
  });

  it('a download asked for during a check begins after it', async () => {
    const { ask } = start(client());
    await ask('check');
    // The download has to wait for the running check: on the status 'checking' it would return
    // without doing anything.
    await Promise.all([ask('check'), ask('download')]);
    expect(await ask('get-status')).toEqual({ state: 'ready', version: '2.0.0' });
  });

  it('a check during a download starts none', async () => {
    let checks = 0;
    let finish = () => {};
    const { ask } = start(
      client({
        check: async () => {
          checks += 1;
          return '2.0.0';
        },
        download: () =>
          new Promise((resolve) => {
            finish = resolve;
          }),
      }),
    );
    await ask('check');
    const download = ask('download');
    // A check that did run would replace the status 'downloading' and raise the count to 2.
    expect(await ask('check')).toMatchObject({ state: 'downloading' });
    expect(checks).toBe(1);
    finish();
    await download;
  });
});
