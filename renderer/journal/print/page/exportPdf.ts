/*
 * Renders a React page to a static HTML document and passes it over the bridge to be saved.
 * pageText also serves the daily card, which needs the document without saving it.
 */
import type { ReactElement } from 'react';
import { renderToStaticMarkup } from 'react-dom/server';
import { kestrune } from '../../../../bridge/client';
import { MAX_PDF_TEXT } from '../../../../shared/trades/exports';
import type { PdfOutcome } from '../pdfNotice';

/** Lets the trader save a page as a PDF file. */
export async function exportPdf(page: ReactElement, fileName: string): Promise<PdfOutcome> {
  const html = pageText(page);
  // Checked before the bridge is called, so a page over the limit comes back as a failed outcome,
  // not as an exception.
  return html.length > MAX_PDF_TEXT ? TOO_LONG : kestrune.exportPdf({ html, fileName });
}

export const TOO_LONG: PdfOutcome = {
  status: 'failed',
  message: 'it would be too long. Narrow the filter, or leave out the trade pages.',
};

/**
 * React's static markup has no doctype, and without one a browser would lay the page out in quirks
 * mode.
 */
export function pageText(page: ReactElement): string {
  return `<!doctype html>${renderToStaticMarkup(page)}`;
}
