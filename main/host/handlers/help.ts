/*
 * Answers the page's requests for the app version and the log folder, and writes the errors that
 * the page reports to the log, cut to MAX_SCREEN_ERROR characters; messages that aren't text are
 * dropped.
 */
import { IPC_CHANNELS } from '../../../bridge/channels';
import type { Receive } from '../bridgeServer';
import { logFolder, writeLog } from '../log';
import type { Services } from '../services';

const MAX_SCREEN_ERROR = 4_000;

export function registerHelpHandlers({ handle, receive, host }: Services & { receive: Receive }): void {
  handle(IPC_CHANNELS.appVersion, () => host.version);
  handle(IPC_CHANNELS.openLogFolder, () => host.shell.openFolder(logFolder(host.folders.data)));
  receive(IPC_CHANNELS.logError, (message) => {
    if (typeof message === 'string') writeLog('error', `Screen: ${message.slice(0, MAX_SCREEN_ERROR)}`);
  });
}
