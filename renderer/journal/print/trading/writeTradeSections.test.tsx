/*
 * Checks the limits on a report's length and the marks between its parts. The first two tests end
 * with a box that records being drawn, which shows that writing stopped before it.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, it, vi } from 'vitest';
import { kestrune } from '../../../../bridge/client';
import { NEXT_PDF_PART } from '../../../../shared/trades/exports';
import { exportPdf } from '../page/exportPdf';
import { Markup } from '../page/Markup';
import { TradePages } from './TradePages';
import { writeTradeSections } from './writeTradeSections';

const drawn = vi.fn(() => null);
const Last = () => drawn();

const textOf = (length: number) => <Markup>{'x'.repeat(length)}</Markup>;

it('stops at a text that is too long for a PDF', async () => {
  // Neither box ends the list, so the total has to be checked after each box and not once at the
  // end.
  const half = textOf(50_000_000);
  expect(await writeTradeSections([half, half, <Last key="last" />])).toBeNull();
  expect(drawn).not.toHaveBeenCalled();
});

it('stops early when the first boxes tell that the text will be far too long', async () => {
  // Exactly one full part, after which the final length is first estimated.
  const boxes = Array.from({ length: 500 }, () => textOf(8000));
  // 4 million characters for 500 boxes make 200 million for 25,000.
  expect(await writeTradeSections([...boxes, ...Array.from({ length: 24_500 }, () => <Last key="last" />)])).toBeNull();
  expect(drawn).not.toHaveBeenCalled();
});

it('says what to do about a report that is too long', async () => {
  const save = vi.spyOn(kestrune, 'exportPdf');
  // The whole page is measured as well, before the bridge is called.
  const outcome = await exportPdf(textOf(100_000_000), 'report.pdf');
  expect(outcome).toMatchObject({ status: 'failed', message: expect.stringContaining('Narrow the filter') });
  expect(save).not.toHaveBeenCalled();
});

it('marks where a long report may be cut for printing', () => {
  const page = renderToStaticMarkup(<TradePages parts={['one', 'two', 'three']} withPaths />);
  // Three parts have two marks between them, and splitting at two marks gives three pieces.
  expect(page.split(NEXT_PDF_PART)).toHaveLength(3);
});
