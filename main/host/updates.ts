import { IPC_CHANNELS } from '../../bridge/channels';
import type { UpdateStatus } from '../../shared/settings/updates';
import type { Host } from '../platform/host';
import type { UpdateClient } from '../platform/updateClient';
import type { Receive } from './bridgeServer';
import { writeLog } from './log';
import type { Services } from './services';

export type Updates = {
  /** Null without a feed: in a development run, and in an installer made without one. */
  updateClient: UpdateClient | null;
};

type Needs = Pick<Services, 'handle' | 'send'> & { receive: Receive; host: Pick<Host, 'packaged'> } & Updates;

const NO_FEED = "This copy can't update itself. Install a newer Kestrune over it; your journal stays as it is.";
const MAX_LOGGED = 1_000;
const CHECK_FAILED = "Couldn't check for updates. Check your internet connection and try again.";
const DOWNLOAD_FAILED = "The update couldn't be downloaded. Check your internet connection and try again.";

/** Keeps the one update status, pushes its changes and serves the page's update requests. */
export function registerUpdates({ handle, receive, send, host, updateClient }: Needs): void {
  let status: UpdateStatus = updateClient === null ? unsupported(host.packaged) : { state: 'idle' };
  let check: Promise<void> | null = null;

  function change(next: UpdateStatus): void {
    status = next;
    send(IPC_CHANNELS.updateStatus, next);
  }

  function fail(error: unknown, next: UpdateStatus): void {
    const message = error instanceof Error ? error.message : String(error);
    writeLog('warn', `Update failed: ${message.slice(0, MAX_LOGGED)}`);
    change(next);
  }

  async function runCheck(client: UpdateClient): Promise<void> {
    change({ state: 'checking' });
    try {
      const version = await client.check();
      if (version === null) change({ state: 'none', checkedAt: new Date().toISOString() });
      else change({ state: 'available', version });
    } catch (error) {
      fail(error, { state: 'error', message: CHECK_FAILED });
    }
  }

  handle(IPC_CHANNELS.getUpdateStatus, () => status);

  handle(IPC_CHANNELS.checkForUpdates, async () => {
    if (updateClient === null || status.state === 'downloading' || status.state === 'ready') return status;
    // A second request during a check waits for that one: its answer must not undo a download begun since.
    check ??= runCheck(updateClient).finally(() => {
      check = null;
    });
    await check;
    return status;
  });

  handle(IPC_CHANNELS.downloadUpdate, async () => {
    // The click that brings the window back also starts a check, and may be the one on "Update".
    if (check !== null) await check;
    if (updateClient === null || (status.state !== 'available' && status.state !== 'error')) return;
    const { version } = status;
    if (version === undefined) return;
    change({ state: 'downloading', version, percent: 0 });
    try {
      await updateClient.download((progress) => {
        const percent = Math.floor(progress);
        if (status.state === 'downloading' && status.percent !== percent) {
          change({ state: 'downloading', version, percent });
        }
      });
      change({ state: 'ready', version });
    } catch (error) {
      fail(error, { state: 'error', message: DOWNLOAD_FAILED, version });
    }
  });

  receive(IPC_CHANNELS.installUpdate, () => {
    if (updateClient === null || status.state !== 'ready' || status.installing) return;
    const { version } = status;
    change({ state: 'ready', version, installing: true });
    updateClient.install().then(
      () => change({ state: 'ready', version }),
      // An installer that has gone since, or changed, must be downloaded anew.
      (error) => fail(error, { state: 'error', message: DOWNLOAD_FAILED, version }),
    );
  });
}

function unsupported(packaged: boolean): UpdateStatus {
  return packaged ? { state: 'unsupported', message: NO_FEED } : { state: 'unsupported' };
}
