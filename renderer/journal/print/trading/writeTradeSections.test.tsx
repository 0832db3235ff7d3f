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

it('stops at a text that is too long for a PDF, and the export says what to do', async () => {
  const save = vi.spyOn(kestrune, 'exportPdf');
  const half = <Markup>{'x'.repeat(50_000_000)}</Markup>;
  const parts = await writeTradeSections([half, half, <Last key="last" />]);
  expect(drawn).not.toHaveBeenCalled();

  const outcome = await exportPdf(<TradePages parts={parts} withPaths />, 'report.pdf');
  expect(outcome).toMatchObject({ status: 'failed', message: expect.stringContaining('Narrow the filter') });
  expect(save).not.toHaveBeenCalled();
});

it('marks where a long report may be cut for printing', () => {
  const page = renderToStaticMarkup(<TradePages parts={['one', 'two', 'three']} withPaths />);
  expect(page.split(NEXT_PDF_PART)).toHaveLength(3);
});
