/*
 * Describes scenes that click through the setup and the import dialogs in a browser page. Where a
 * step would need a file from the trader, a ready answer is planted in the page first, and the
 * clicks then run the page's own code on it. Two helpers build the scenes: one walks the setup to
 * a given step, the other opens an import from the Data menu.
 */
import type { Page } from 'puppeteer-core';
import { IPC_CHANNELS } from '../bridge/channels';
import { encode } from '../bridge/codec';
import type { Operations, RequestName } from '../bridge/operations';
import { requestPath } from '../bridge/wire';
import type { JournalJsonSummary } from '../shared/settings/media';
import type { Scene } from './scenes';

/**
 * The counts have to agree with each other: 1204 new and 108 existing trades make 1312.
 */
const OTHER_JOURNAL: JournalJsonSummary = {
  filePath: 'C:\\Users\\Trader\\Downloads\\journal-export.json',
  fileName: 'journal-export.json',
  trades: 1312,
  newTrades: 1204,
  existing: 108,
  deleted: 2,
  stops: 61,
  targets: 40,
  commissions: 104,
  notes: 96,
  bookmarks: 12,
  strategies: 87,
  skipped: 9,
  strategyCodes: 14,
  partial: 1,
  folder: 'C:\\SierraChart\\Data\\Journal\\screenshots\\auto',
  listedShots: 640,
  shots: 612,
};

/**
 * The 43 trades found are 7 added, 33 duplicates, 2 blocked and 1 open position; keep the sum when
 * changing one.
 */
const TRADES_LIST: ReturnType<Operations['importSierraTradesList']> = {
  status: 'imported',
  summary: {
    fileName: 'TradesList 2026-06-10.txt',
    tradesFound: 43,
    added: 7,
    inBin: 0,
    addedIds: [],
    duplicates: 33,
    blocked: 2,
    reimported: 0,
    simsLeftOut: [],
    openPositionsSkipped: 1,
    warnings: [48, 52, 61, 77, 90, 91, 104, 118, 119, 140, 152, 171].map(
      (line) => `Line ${line}: the exit has no price, so its position was left out.`,
    ),
  },
};

/** The setup, and the dialogs that bring trades in. */
export const FIRST_TRADES_SCENES: readonly Scene[] = [
  setupStep('days', 1),
  setupStep('commissions', 2),
  setupStep('import', 3),
  setupStep('done', 5),
  setupStep('imported', 3, async (page) => {
    // Planted before the click, because the click is what sends the request. The setup stands at
    // step 4 by now.
    await answerWith(page, 'importSierraTradesList', TRADES_LIST);
    await page.locator('::-p-aria(Import Trades list…)').click();
    await page.locator('[role=dialog] [role=status]').wait();
  }),
  importDialog('trades-list', 'Import Trades list… Sierra Chart .txt', 'importSierraTradesList', TRADES_LIST),
  importDialog('journal', 'Import from another journal… Its JSON export, with screenshots', 'chooseJournalJson', {
    status: 'ready',
    summary: OTHER_JOURNAL,
  }),
  importDialog(
    'screenshots',
    'Import screenshots from a folder… Attached to their trades by name',
    'chooseShotFolder',
    {
      folder: 'C:\\SierraChart\\Data\\Journal\\screenshots\\auto',
      files: 280,
      unreadable: 3,
      noTrade: 12,
      already: 40,
      toImport: 225,
      copies: 260,
      trades: 118,
    },
  ),
];

/** A dialog that an entry of the Data menu leads to, with the answer to the file that the trader would choose. */
function importDialog<Name extends RequestName>(
  name: string,
  entry: string,
  operation: Name,
  answer: ReturnType<Operations[Name]>,
): Scene {
  return {
    name: `import-${name}`,
    page: 'trades',
    // `entry` has to match the accessible name of the menu entry, its description included, or the
    // click finds nothing.
    async steps(page) {
      await answerWith(page, operation, answer);
      await page.locator('::-p-aria(Data)').click();
      await page.locator(`::-p-aria(${entry})`).click();
      await page.locator('[role=dialog]').wait();
    },
  };
}

/** The page gets this answer in place of the back end's. */
async function answerWith<Name extends RequestName>(
  page: Page,
  operation: Name,
  answer: ReturnType<Operations[Name]>,
): Promise<void> {
  // Runs inside the page, where nothing from this module exists, so the path and the encoded
  // answer come in as arguments.
  const answerFor = (path: string, text: string) => {
    const { fetch } = window;
    // Other requests still reach the earlier `fetch`, so answers for several operations can be
    // planted one after another. Each call gets a new Response, as a body can be read only once.
    window.fetch = async (...request) => (request[0] === path ? new Response(text) : fetch(...request));
  };
  await page.evaluate(answerFor, requestPath(IPC_CHANNELS[operation]), encode(answer));
}

/** The setup, after so many steps. */
function setupStep(name: string, steps: number, then?: Scene['steps']): Scene {
  return {
    name: `setup-${name}`,
    page: 'trades',
    async steps(page) {
      await page.locator('::-p-aria(Help)').click();
      await page.locator('::-p-aria(Run setup again)').click();
      // Each round leaves one step, so `steps` of 3 ends on step 4 of 6, and 5 is the highest that
      // works.
      for (let step = 1; step <= steps; step++) {
        await page.locator(`[aria-label="Step ${step} of 6"] + button`).click();
        // Waits for the next step to show before the following round looks for its button.
        await page.locator(`[aria-label="Step ${step + 1} of 6"]`).wait();
      }
      await then?.(page);
    },
  };
}
