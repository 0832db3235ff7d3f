import { expect, it } from 'vitest';
import { IPC_CHANNELS } from '../../bridge/channels';
import type { EventName, MessageName } from '../../bridge/operations';
import { openTestJournal } from '../store/testJournal';
import { answeringHost } from './handlers/testServices';
import { HANDLER_FAMILIES, type Program } from './startUpSteps';
import { registerUpdates } from './updates';

const NO_REQUESTS: Readonly<Record<EventName | MessageName, true>> = {
  autoImported: true,
  autoImportWaiting: true,
  tradesChanged: true,
  shotsAttached: true,
  excursionJob: true,
  updateStatus: true,
  dialogMissing: true,
  logError: true,
  installUpdate: true,
};

it('has an answer to every request of the page', () => {
  const answered = new Set<string>();
  const program: Program = {
    journal: openTestJournal(),
    host: answeringHost().host,
    handle: (channel) => void answered.add(channel),
    receive: () => {},
    send: () => {},
    measureTrades: () => {},
    deleteScreenshotFiles: async () => {},
    backUpBeforeChange: async (change) => ({ ok: true, value: await change() }),
    swapJournal: async () => {},
    appVersions: () => [],
    updateClient: null,
  };
  for (const register of [...HANDLER_FAMILIES, registerUpdates]) register(program);
  const requests = Object.entries(IPC_CHANNELS).filter(([name]) => !(name in NO_REQUESTS));
  expect(requests.filter(([, channel]) => !answered.has(channel))).toEqual([]);
});
