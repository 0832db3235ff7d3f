/*
 * Exercises startScReplay and stopScReplay against a temporary folder in which the tests
 * themselves play the study. runningStudy writes the status file that makes a chart count as
 * connected, replay starts a request and steps the fake clock, and answer writes the reply that
 * the polling should find. Because the clock is fake, each test can state to the quarter second
 * when the result comes. Every test gets a new folder, so a commands file exists there only if
 * that test had one written.
 */
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ReplayResult } from '../../../shared/settings/study';
import { DEFAULT_TRADING_DAY } from '../../../shared/time/tradingDay';
import { DEFAULT_EXCURSION_SETTINGS } from '../../../shared/trades/excursions';
import { type Journal, openDatabase } from '../../store/database';
import { setExcursionSettings, setTradingDay } from '../../store/settings';
import { startScReplay, stopScReplay } from './chartReplay';
import { requestResend } from './studySync';

vi.mock('node:fs/promises', async () => {
  // Imported inside the factory, because vitest lifts vi.mock above the imports at the top.
  const { promptFiles } = await import('../files/promptFiles');
  // writeFile passes through to promptFiles unless a test queues a rejection on it.
  return { ...promptFiles, writeFile: vi.fn(promptFiles.writeFile) };
});

let data: string;
let folder: string;
let journal: Journal;
beforeEach(() => {
  vi.useFakeTimers();
  data = mkdtempSync(join(tmpdir(), 'kestrune-'));
  folder = join(data, 'Kestrune');
  mkdirSync(folder);
  journal = openDatabase(':memory:');
  setExcursionSettings(journal, { ...DEFAULT_EXCURSION_SETTINGS, dataFolder: data });
  // With Chicago as the platform's zone, 09:30 on 4 March 2025 is 15:30 UTC, the replayAt expected
  // below.
  setTradingDay(journal, { ...DEFAULT_TRADING_DAY, platformZone: 'America/Chicago' });
});
afterEach(() => {
  journal.close();
  rmSync(data, { recursive: true });
  vi.useRealTimers();
});

/**
 * A function, since folder gets its value only in beforeEach; the it.each tables are built earlier
 * than that.
 */
const chart = () => ({ symbol: 'ESH25.CME', account: 'Sim 1', folder });

/**
 * secondsAgo backdates the report, so that a study can look as if it had gone silent.
 */
function runningStudy(version = '1.4.1', secondsAgo = 0): void {
  const time = new Date(Date.now() - secondsAgo * 1000).toISOString();
  writeFileSync(
    join(folder, 'status__ES.json'),
    JSON.stringify({ time, symbol: 'ESH25.CME', account: 'Sim 1', study: version }),
  );
}

/**
 * Reads anew at each call and throws while there is no file, which the refusal tests use as proof
 * that nothing was sent.
 */
const commands = () => readFileSync(join(folder, 'kestrune-commands.txt'), 'utf8');

/** Answers the command that stands in the commands file, as the study would. */
function answer(outcome: object): void {
  // The id has to be copied from the command, because ask ignores an answer with another id.
  const id = /replay=(\d+)/.exec(commands())?.[1];
  writeFileSync(join(folder, 'replay__ESH25.CME__Sim_1.json'), JSON.stringify({ kind: 'replay', id, ...outcome }));
}

/** Starts a replay, lets the study say something at given seconds, and tells the answer and when it came. */
async function replay(says: Record<number, object | undefined>): Promise<{ result: ReplayResult; after: number }> {
  const begun = Date.now();
  const request = { chart: chart(), at: '2025-03-04T09:30', checkDepth: false };
  // The time is taken when the promise settles, not when the loop below ends.
  const done = startScReplay(journal, request).then((result) => ({ result, after: (Date.now() - begun) / 1000 }));
  // Sixteen seconds outlast the 15 that ask waits, so done has settled even without an answer.
  for (let second = 0; second < 16; second += 1) {
    const outcome = says[second];
    if (outcome) answer(outcome);
    // An answer for second 2 is written before this step, so the poll at 2.25 is the first to see
    // it.
    await vi.advanceTimersByTimeAsync(1000);
  }
  return done;
}

it('writes the command and takes the answer to it, not to an earlier one', async () => {
  runningStudy();
  const earlier = JSON.stringify({ kind: 'replay', id: '1', ok: true });
  writeFileSync(join(folder, 'replay__ESH25.CME__Sim_1.json'), earlier);
  expect(await replay({ 2: { ok: true } })).toEqual({ result: { ok: true }, after: 2.25 });
  // The text ends in a line break, so the last piece is empty; slicing from the end skips the
  // heading and a possible resend line.
  expect(commands().split('\r\n').slice(-6)).toEqual([
    expect.stringMatching(/^replay=\d+$/),
    'replayAction=start',
    'replaySymbol=ESH25.CME',
    'replayAccount=Sim 1',
    'replayAt=2025-03-04T15:30:00.000Z',
    '',
  ]);
});

// Polls come every 250 ms. "starting" written at second 1 is seen at 1.25, and five more seconds
// of loading end the wait at 6.25.
it.each([
  { name: 'no answer', says: {}, result: { ok: false, reason: 'noAnswer' }, after: 15 },
  {
    name: 'still loading',
    says: { 1: { ok: false, error: 'starting' } },
    result: { ok: true, loading: true },
    after: 6.25,
  },
  {
    name: 'loaded in time',
    says: { 1: { ok: false, error: 'starting' }, 4: { ok: true } },
    result: { ok: true },
    after: 4.25,
  },
  {
    name: 'no data',
    says: { 1: { ok: false, error: 'noData' } },
    result: { ok: false, reason: 'noData' },
    after: 1.25,
  },
  { name: 'another failure', says: { 1: { ok: false } }, result: { ok: false, reason: 'failed' }, after: 1.25 },
])('tells how it went: $name', async ({ says, result, after }) => {
  runningStudy();
  expect(await replay(says)).toMatchObject({ result, after });
});

// Depth is asked for in every case, yet the first three are refused before it is looked up.
it.each([
  {
    name: 'not heard of for 20 seconds',
    study: () => runningStudy('1.4.1', 20),
    reason: 'notConnected',
    says: 'isn’t connected for ESH25.CME (Sim 1)',
  },
  {
    name: 'an old study',
    study: () => runningStudy('1.3.9'),
    reason: 'oldStudy',
    says: 'is version 1.3.9; this needs 1.4.1',
  },
  { name: 'a study of unknown version', study: () => runningStudy(''), reason: 'oldStudy', says: 'is version unknown' },
  { name: 'no depth', study: () => runningStudy(), reason: 'noDepth', says: 'for ESH25.CME at 09:30 on 2025-03-04.' },
])('refuses a chart that cannot do it: $name', async ({ study, reason, says }) => {
  study();
  const result = await startScReplay(journal, { chart: chart(), at: '2025-03-04T09:30', checkDepth: true });
  expect(result).toMatchObject({ ok: false, reason, message: expect.stringContaining(says) });
  expect(commands).toThrow('no such file');
});

it('sends a command once the commands file is free', async () => {
  runningStudy();
  const busy = Object.assign(new Error('busy'), { code: 'EBUSY' });
  // The rejections must be used up before second 3, when answer needs the id from the written
  // file.
  for (let tries = 0; tries < 40; tries += 1) vi.mocked(writeFile).mockRejectedValueOnce(busy);
  expect(await replay({ 3: { ok: true } })).toEqual({ result: { ok: true }, after: 3.25 });
});

it('never sends a command later that could not be written', async () => {
  runningStudy();
  const inTheWay = join(folder, 'kestrune-commands.txt.tmp');
  // A folder under the temporary file's name makes each write fail until it is removed.
  mkdirSync(inTheWay);
  const request = { chart: chart(), at: '2025-03-04T09:30', checkDepth: false };
  // The expectation is attached before the clock moves, so that the rejection never goes
  // unhandled.
  const refused = expect(startScReplay(journal, request)).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(15_000);
  await refused;
  rmSync(inTheWay, { recursive: true });
  // A resend rewrites the whole file and would repeat the replay if the failed command had been
  // remembered.
  await requestResend(journal);
  expect(commands()).toContain('resend=');
  expect(commands()).not.toContain('replay');
});

// The text has the right shape, but February has no 31st.
it('refuses a day that no calendar has', async () => {
  runningStudy();
  const request = { chart: chart(), at: '2025-02-31T09:30', checkDepth: false };
  expect(await startScReplay(journal, request)).toMatchObject({ message: 'That time isn’t a valid time.' });
});

it('never lets a name add lines to the commands file', async () => {
  const account = 'Sim1\nreplayAction=stop';
  writeFileSync(
    join(folder, 'status__ES.json'),
    JSON.stringify({ time: new Date().toISOString(), symbol: 'ESH25.CME', account, study: '1.4.1' }),
  );
  // The status file names this very account, so the refusal comes from the line break and not from
  // a missing chart.
  expect(await stopScReplay(journal, { ...chart(), account })).toEqual({
    ok: false,
    reason: 'failed',
    message: 'That chart isn’t valid.',
  });
  expect(commands).toThrow('no such file');
});
