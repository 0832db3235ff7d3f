/*
 * Starts the program headless on a journal of ten years and asks it for five kinds of change, one
 * after the other, in five rounds. Once a change is answered, timeReload sends the page a push
 * message and waits until it is calm, so the change itself is not in the times. The order within a
 * round matters: the account is renamed, deleted and then brought back for the next round. The
 * medians over the rounds are returned.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { IPC_CHANNELS } from '../bridge/channels';
import { PUSH_RECEIVER } from '../bridge/wire';
import { ask } from '../e2e/journey';
import { startKestrune } from '../main/host/startUp';
import { makeTrades } from './makeTrades';
import { timeStandstill } from './standstill';
import { MAIN_ACCOUNT, makeTenYears } from './tenYears';
import { median, type Timing } from './timing';
import { tradesListText } from './tradesListText';

const ROUNDS = 5;
const CHANGED = 5000;

/** Changes thousands of trades of a journal of ten years, and sees how long the window is busy with that. */
export async function benchChanges(): Promise<Timing[]> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-changes-'));
  const list = join(folder, 'TradesList.txt');
  try {
    makeTenYears(folder);
    // Nobody is there to pick a file, so the open dialog answers with the path of the list; the
    // import then reads what was last written there.
    const dialogs = { openFiles: async () => [list], openFolder: async () => null, savePath: async () => null };
    const running = await startKestrune({ dataFolder: join(folder, 'data'), headless: true, dialogs });
    if (running === null) throw new Error('Another copy runs on the data folder');
    const { page } = running;
    const main = { name: MAIN_ACCOUNT };
    const changes: [name: string, change: (round: number) => Promise<unknown>][] = [
      ['one tagged trade', (round) => ask(page, 'setTagOnTrades', { tradeIds: [1 + round], tagId: 1, selected: true })],
      [
        'a renamed account',
        (round) => ask(page, 'editAccount', { ...main, type: 'rename', displayName: `No. ${round}` }),
      ],
      ['its deletion', () => ask(page, 'editAccount', { ...main, type: 'delete' })],
      ['its return', () => ask(page, 'restoreAccounts', [MAIN_ACCOUNT])],
      [
        `an import of ${CHANGED.toLocaleString('en')} trades`,
        (round) => {
          // Rounds 0 to 4 give the seeds 2 to 6, so each round puts different trades into the same
          // file.
          writeFileSync(list, tradesListText(makeTrades(CHANGED, 2 + round)));
          return ask(page, 'importSierraTradesList');
        },
      ],
    ];
    try {
      await page.locator('::-p-aria(Trades)').click();
      await page.locator('tbody tr').wait();
      // A first reload whose times are dropped, so that one-time costs do not fall into the first
      // round.
      await timeReload(page);
      const times = changes.map(([name]) => ({ name, still: [] as number[], standstill: [] as number[] }));
      for (let round = 0; round < ROUNDS; round += 1) {
        for (const [place, [, change]] of changes.entries()) {
          await change(round);
          const { still, standstill } = await timeReload(page);
          // The place in changes is also the place in times, because times was mapped from
          // changes.
          times[place]?.still.push(still);
          times[place]?.standstill.push(standstill);
        }
      }
      return times.flatMap(({ name, still, standstill }) => [
        { name: `after ${name}, until the page stands still`, ms: median(still) },
        { name: 'longest standstill of the back end meanwhile', ms: median(standstill) },
      ]);
    } finally {
      await running.close();
    }
  } finally {
    rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
  }
}

/** Tells the page that the journal has changed, and waits until it has asked for everything and drawn it. */
async function timeReload(page: Page): Promise<{ still: number; standstill: number }> {
  let still = 0;
  const { standstill } = await timeStandstill(async () => {
    still = await page.evaluate(untilStill, PUSH_RECEIVER, IPC_CHANNELS.shotsAttached);
  });
  return { still, standstill };
}

/** Runs in the page: it stands still when for half a second no request is under way and each frame comes at once. */
async function untilStill(receiver: string, channel: string): Promise<number> {
  // Puppeteer sends the source of this function to the page, where nothing of this module exists;
  // that is why the receiver and the channel come as arguments.
  const { fetch } = window;
  let requests = 0;
  window.fetch = async (...request) => {
    requests += 1;
    try {
      return await fetch(...request);
    } finally {
      // Lowered after a failed request too; otherwise the count would stay above zero and the loop
      // below would not end.
      requests -= 1;
    }
  };
  const start = performance.now();
  Reflect.get(window, receiver)(channel, '1');
  let busy = start;
  // Ends once 500 ms have passed since the last busy frame. If that frame came 820 ms after the
  // start, the loop runs to about 1320 ms and 820 is returned, so the quiet half second is not
  // counted.
  for (let before = start; before - busy < 500; ) {
    const frame = await new Promise<number>((drawn) => requestAnimationFrame(() => drawn(performance.now())));
    // Frames some 16 ms apart count as calm; a gap of 120 ms means that the page was too busy to
    // draw.
    if (requests > 0 || frame - before > 50) busy = frame;
    before = frame;
  }
  window.fetch = fetch;
  return busy - start;
}
