import { expect, it, vi } from 'vitest';
import { kestrune } from '../../../../bridge/client';
import { exportPdf } from '../page/exportPdf';
import { Markup } from '../page/Markup';
import { writeTradeSections } from './writeTradeSections';

const drawn = vi.fn(() => null);
const Last = () => drawn();

it('stops at a text that is too long for a PDF, and the export says what to do', async () => {
  const save = vi.spyOn(kestrune, 'exportPdf');
  const half = <Markup>{'x'.repeat(50_000_000)}</Markup>;
  const text = await writeTradeSections([half, half, <Last key="last" />]);
  expect(drawn).not.toHaveBeenCalled();

  const outcome = await exportPdf(<Markup>{text}</Markup>, 'report.pdf');
  expect(outcome).toMatchObject({ status: 'failed', message: expect.stringContaining('Narrow the filter') });
  expect(save).not.toHaveBeenCalled();
});
