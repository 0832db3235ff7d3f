import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import { PAGE_ORIGIN } from '../../../bridge/wire';
import { NEXT_PDF_PART } from '../../../shared/trades/exports';
import { joinPdfs } from './joinPdfs';
import { launchBrowser } from './launchBrowser';
import { answerPage, type PageTraffic } from './pageTraffic';

type PrintOptions = {
  executables: readonly string[];
  tempFolder: string;
  /** Where the pictures of the report come from. */
  schemes: PageTraffic['schemes'];
};

/**
 * Prints a report document to the bytes of a PDF file, in the page size that its own styles name. It gets a browser of
 * its own that is never shown: there it runs no scripts and reaches nothing but its own text and pictures.
 */
export async function printPdf(html: string, { executables, tempFolder, schemes }: PrintOptions): Promise<Uint8Array> {
  const documents = documentsOf(html);
  const profileFolder = await mkdtemp(join(tempFolder, 'kestrune-report-'));
  try {
    const { browser, page } = await launchBrowser(executables, { profileFolder, headless: true, protocolTimeout: 0 });
    try {
      await page.setJavaScriptEnabled(false);
      await answerPage(await page.createCDPSession(), {
        pageFiles: async (path) => {
          const document = documents[Number(path.slice(1))];
          return document === undefined ? null : { type: 'text/html; charset=utf-8', bytes: Buffer.from(document) };
        },
        schemes,
        request: async () => ({ ok: false, text: '' }),
        leave: () => {},
      });
      const pdfs: Uint8Array[] = [];
      for (const number of documents.keys()) {
        await page.goto(`${PAGE_ORIGIN}/${number}`, { timeout: 0 });
        // Tags for screen readers can't be joined.
        const tagged = documents.length === 1;
        pdfs.push(await page.pdf({ preferCSSPageSize: true, printBackground: true, tagged, timeout: 0 }));
      }
      return await joinPdfs(pdfs);
    } finally {
      await browser.close();
    }
  } finally {
    // A profile that the browser or a virus scanner still holds is left behind: the report is whole without it.
    await rm(profileFolder, { recursive: true, force: true, maxRetries: 5, retryDelay: 100 }).catch((error) =>
      console.error('Removing the print profile failed', error),
    );
  }
}

/**
 * The parts of a long report as documents of their own. For each page the browser goes through everything in the
 * document, so that thousands of pages at once would take many minutes and gigabytes.
 */
function documentsOf(html: string): string[] {
  const [first = '', ...others] = html.split(NEXT_PDF_PART);
  const opening = first.slice(0, first.indexOf('<body>') + '<body>'.length);
  return [first, ...others.map((part) => opening + part)];
}
