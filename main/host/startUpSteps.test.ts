/*
 * Runs the start-up steps on a test journal, gathers the channels they pass to handle, and
 * compares these with IPC_CHANNELS. Whatever NO_REQUESTS doesn't name must have been registered.
 * Timers are faked before the steps run, so one that a step leaves behind shows in the count at
 * the end.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { IPC_CHANNELS } from '../../bridge/channels';
import type { EventName, MessageName } from '../../bridge/operations';
import { openTestJournal } from '../store/testJournal';
import { answeringHost } from './handlers/testServices';
import { type Program, START_UP_STEPS } from './startUpSteps';

/**
 * The type asks for every event and message name, so a new one doesn't compile until it is listed
 * here. A request can't be added, which keeps it from slipping past the check.
 */
const NO_REQUESTS: Readonly<Record<EventName | MessageName, true>> = {
  autoImported: true,
  autoImportWaiting: true,
  tradesChanged: true,
  shotsAttached: true,
  excursionJob: true,
  updateStatus: true,
  dialogMissing: true,
  driveFull: true,
  logError: true,
  installUpdate: true,
};

afterEach(() => void vi.useRealTimers());

it('has an answer to every request of the page before its window opens, and does nothing by itself until then', () => {
  vi.useFakeTimers();
  const answered = new Set<string>();
  const program: Program = {
    journal: openTestJournal(),
    host: { ...answeringHost().host, serveScheme: () => {} },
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
  for (const step of START_UP_STEPS) step(program);
  const requests = Object.entries(IPC_CHANNELS).filter(([name]) => !(name in NO_REQUESTS));
  // Comparing the list itself, not its length, makes a failure show the name and channel left
  // unanswered.
  expect(requests.filter(([, channel]) => !answered.has(channel))).toEqual([]);
  expect(vi.getTimerCount()).toBe(0);
});
