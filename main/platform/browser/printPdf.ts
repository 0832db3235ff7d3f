import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { CDPSession } from 'puppeteer-core';
import { PAGE_ORIGIN } from '../../../bridge/wire';
import { launchBrowser } from './launchBrowser';

/**
 * Prints a report document to the bytes of a PDF file, in the page size that its own styles name. It gets a browser of
 * its own that is never shown: there it runs no scripts and reaches nothing but its own text.
 */
export async function printPdf(executable: string, tempFolder: string, html: string): Promise<Uint8Array> {
  const profileFolder = await mkdtemp(join(tempFolder, 'kestrune-report-'));
  try {
    const browser = await launchBrowser({ executable, profileFolder, headless: true });
    try {
      const page = await browser.newPage();
      await page.setJavaScriptEnabled(false);
      await serveDocument(await page.createCDPSession(), html);
      await page.goto(`${PAGE_ORIGIN}/`, { timeout: 0 });
      return await page.pdf({ preferCSSPageSize: true, printBackground: true, timeout: 0 });
    } finally {
      await browser.close();
    }
  } finally {
    await rm(profileFolder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 });
  }
}

async function serveDocument(session: CDPSession, html: string): Promise<void> {
  session.on('Fetch.requestPaused', ({ requestId, request }) => {
    const answer =
      request.url === `${PAGE_ORIGIN}/`
        ? session.send('Fetch.fulfillRequest', {
            requestId,
            responseCode: 200,
            responseHeaders: [{ name: 'content-type', value: 'text/html; charset=utf-8' }],
            body: Buffer.from(html).toString('base64'),
          })
        : session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' });
    // A request that was dropped meanwhile needs no answer.
    answer.catch(() => {});
  });
  await session.send('Fetch.enable', { patterns: [{ urlPattern: '*' }] });
}
