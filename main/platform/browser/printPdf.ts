import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { PAGE_ORIGIN } from '../../../bridge/wire';
import { launchBrowser } from './launchBrowser';
import { answerPage, type PageTraffic } from './pageTraffic';

/** Tags for screen readers take longer than all the rest in a report of a thousand pages. */
const MAX_TAGGED_TEXT = 5_000_000;

type PrintOptions = {
  executable: string;
  tempFolder: string;
  /** Where the pictures of the report come from. */
  schemes: PageTraffic['schemes'];
};

/**
 * Prints a report document to the bytes of a PDF file, in the page size that its own styles name. It gets a browser of
 * its own that is never shown: there it runs no scripts and reaches nothing but its own text and pictures.
 */
export async function printPdf(html: string, { executable, tempFolder, schemes }: PrintOptions): Promise<Uint8Array> {
  const profileFolder = await mkdtemp(join(tempFolder, 'kestrune-report-'));
  try {
    const browser = await launchBrowser({ executable, profileFolder, headless: true, protocolTimeout: 0 });
    try {
      const page = await browser.newPage();
      await page.setJavaScriptEnabled(false);
      const document = { type: 'text/html; charset=utf-8', bytes: Buffer.from(html) };
      await answerPage(await page.createCDPSession(), {
        pageFiles: async (path) => (path === '/' ? document : null),
        schemes,
        request: async () => ({ ok: false, text: '' }),
        leave: () => {},
      });
      await page.goto(`${PAGE_ORIGIN}/`, { timeout: 0 });
      const tagged = html.length < MAX_TAGGED_TEXT;
      return await page.pdf({ preferCSSPageSize: true, printBackground: true, tagged, timeout: 0 });
    } finally {
      await browser.close();
    }
  } finally {
    await rm(profileFolder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
  }
}
