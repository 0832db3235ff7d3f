import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { makeTrades } from '../bench/makeTrades';
import { tradesListText } from '../bench/tradesListText';
import { IPC_CHANNELS } from '../bridge/channels';
import { encode, encodeArguments } from '../bridge/codec';
import type { EventName, Operations, PushedEvents, RequestName } from '../bridge/operations';
import { PUSH_RECEIVER, requestPath } from '../bridge/wire';
import { startKestrune } from '../main/host/startUp';
import type { SystemDialogs, SystemShell } from '../main/platform/host';
import { importSierraFile } from '../main/sierra/tradesLists/importTradesList';
import { openDatabase } from '../main/store/database';
import { markSetupDone } from '../main/store/settings';

/** The smallest PNG file: a single dot. */
export const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/** Stands in for the system's dialogs: answers what the trader of the journey would choose next. */
type Chooser = {
  files: string[];
  folder: string | null;
  savePath: string | null;
  /** The system shows no dialog at all. */
  refused: boolean;
};

export type Journey = {
  page: Page;
  choose: Chooser;
  /** Links and folders that the program asked the system to open. */
  opened: string[];
  /** A folder for the files of the journey. */
  folder: string;
  /** Ends the program and starts it again; what happens to its files in between is done `meanwhile`. */
  restart(meanwhile?: () => void): Promise<void>;
  /** Ends the program and removes its data. */
  end(): Promise<void>;
};

/**
 * Starts the real program on a data folder of its own and hands out its page. The journal is set up, unless the journey
 * is that of the very first start, and holds as many trades as are asked for.
 */
export async function startJourney({ firstStart = false, trades = 0 } = {}): Promise<Journey> {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-journey-'));
  const dataFolder = join(folder, 'data');
  if (!firstStart) makeJournal(dataFolder, trades);
  const choose: Chooser = { files: [], folder: null, savePath: null, refused: false };
  const opened: string[] = [];
  const answer = async <Name extends keyof Chooser>(name: Name): Promise<Chooser[Name]> => {
    if (choose.refused) throw new Error('Refused');
    return choose[name];
  };
  const dialogs: SystemDialogs = {
    openFiles: () => answer('files'),
    openFolder: () => answer('folder'),
    savePath: () => answer('savePath'),
  };
  const note = async (target: string) => void opened.push(target);
  const shell: SystemShell = { openLink: note, openFile: note, openFolder: note, showInFolder: note };

  const start = async () => {
    const running = await startKestrune({ dataFolder, headless: true, dialogs, shell });
    if (running === null) throw new Error('Another copy runs on this data folder');
    await running.page.setViewport({ width: 1600, height: 1000 });
    await running.page.waitForSelector('#root > *');
    return running;
  };
  let running = await start();
  return {
    get page() {
      return running.page;
    },
    choose,
    opened,
    folder,
    async restart(meanwhile) {
      await running.close();
      meanwhile?.();
      running = await start();
    },
    async end() {
      await running.close();
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}

function makeJournal(dataFolder: string, trades: number): void {
  mkdirSync(dataFolder);
  const journal = openDatabase(join(dataFolder, 'kestrune.db'));
  markSetupDone(journal);
  if (trades > 0) {
    const list = join(dataFolder, 'TradesList.txt');
    writeFileSync(list, tradesListText(makeTrades(trades)));
    importSierraFile(journal, list, { freeFiles() {}, onAdded() {}, onChanged() {} });
  }
  journal.close();
}

/** Presses the button, menu entry or the like that a screen reader would name so. */
export async function press(page: Page, name: string): Promise<void> {
  await page.locator(`::-p-aria(${inSelector(name)})`).click();
}

/** Waits until the window shows the text. */
export async function see(page: Page, text: string): Promise<void> {
  await page.locator(`::-p-text(${inSelector(text)})`).wait();
}

/** Text as a selector takes it: a Windows path keeps its backslashes only when each is doubled. */
export function inSelector(text: string): string {
  return text.replaceAll('\\', '\\\\');
}

/** Tells the page what the back end tells it by itself. */
export async function tell<Name extends EventName>(page: Page, name: Name, value: PushedEvents[Name]): Promise<void> {
  const push = (receiver: string, ...told: string[]) => Reflect.get(window, receiver)(...told);
  await page.evaluate(push, PUSH_RECEIVER, IPC_CHANNELS[name], encode(value));
}

/** Calls the back end as the page does, for what has no control yet. The answer comes as it was sent, as text. */
export async function ask<Name extends RequestName>(
  page: Page,
  name: Name,
  ...args: Parameters<Operations[Name]>
): Promise<string> {
  const send = async (path: string, body: string) => {
    const answer = await fetch(path, { method: 'POST', body });
    return { ok: answer.ok, text: await answer.text() };
  };
  const { ok, text } = await page.evaluate(send, requestPath(IPC_CHANNELS[name]), encodeArguments(args));
  if (!ok) throw new Error(`The back end refused ${name}`);
  return text;
}
