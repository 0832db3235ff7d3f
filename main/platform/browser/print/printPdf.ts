import { mkdtemp, rm } from 'node:fs/promises';
import { join } from 'node:path';
import type { Page } from 'puppeteer-core';
import { PAGE_ORIGIN } from '../../../../bridge/wire';
import { NEXT_PDF_PART } from '../../../../shared/trades/exports';
import { launchBrowser } from '../launchBrowser';
import { answerPage, type PageTraffic } from '../pageTraffic';
import { joinPdfs } from './joinPdfs';
import { type PaintPhoto, photoPainter } from './photoPainter';

type PrintOptions = {
  executables: readonly string[];
  tempFolder: string;
  /** Where the pictures of the report come from. */
  schemes: PageTraffic['schemes'];
};

/** Parts that are printed at a time. Each takes a core, and the trader may be trading. */
const AT_A_TIME = 2;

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
      const pages = [page];
      // Each in a window of its own: the browser gives hidden pages their pictures one by one.
      while (pages.length < Math.min(AT_A_TIME, documents.length)) {
        pages.push(await browser.newPage({ type: 'window' }));
      }
      const pdfs: Uint8Array[] = [];
      const numbers = documents.keys();
      const paintPhoto = photoPainter(browser);
      await Promise.all(
        pages.map(async (own) => {
          await serveDocuments(own, documents, schemes);
          for (const number of numbers) {
            const pdf = await printDocument(own, documents, number);
            pdfs[number] = documents[number]?.includes('<img ') ? await withCompactPictures(pdf, paintPhoto) : pdf;
          }
        }),
      );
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

/** Lets a page load the documents by their number, with their pictures and nothing else. */
async function serveDocuments(page: Page, documents: readonly string[], schemes: PageTraffic['schemes']) {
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
}

async function printDocument(page: Page, documents: readonly string[], number: number): Promise<Uint8Array> {
  await page.goto(`${PAGE_ORIGIN}/${number}`, { timeout: 0 });
  // Tags for screen readers can't be joined.
  const tagged = documents.length === 1;
  return page.pdf({ preferCSSPageSize: true, printBackground: true, tagged, timeout: 0 });
}

async function withCompactPictures(pdf: Uint8Array, paintPhoto: PaintPhoto): Promise<Uint8Array> {
  // Loaded for the reports that need it: at every start it would take its time.
  const { compactPictures } = await import('./compactPictures');
  return compactPictures(pdf, paintPhoto);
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
