/*
 * Saves one day's trades as a PDF and shows the outcome as a notice. The filter and the report
 * preferences are read at the moment of the click, while the result unit and the tag groups come
 * through hooks from the last render. The outcome goes through pdfNotice to run, which also drives
 * the busy state.
 */
import { FileDown } from 'lucide-react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { useExportNotice } from '../../kit/messages/useExportNotice';
import { currentFilter } from '../filter/useTradeFilter';
import { useJournal } from '../journal';
import { useResultUnit } from '../resultUnit';
import { pdfNotice } from './pdfNotice';
import { reportPrefs } from './reportPrefs';

type SessionPdfButtonProps = {
  day: string;
  trades: readonly StoredTrade[];
  label?: string;
};

export function SessionPdfButton({ day, trades, label = 'Share as PDF' }: SessionPdfButtonProps) {
  const { busy, run, notice } = useExportNotice();
  const result = useResultUnit();
  // The groups may be absent still; save then passes an empty list rather than wait for them.
  const { tagGroups } = useJournal();
  const save = async () => {
    // Loaded on the click, so showing the button doesn't need the report code. A failed import
    // rejects inside save, and so reaches run just as a failed export does.
    const { exportSessionReport } = await import('./session/exportSessionReport');
    return pdfNotice(
      await exportSessionReport({
        day,
        trades,
        filter: currentFilter(),
        result,
        tagGroups: tagGroups ?? [],
        prefs: reportPrefs(),
      }),
    );
  };
  return (
    <>
      <Button
        kind="quiet"
        icon={FileDown}
        title="Save this day as a PDF: its result, running P&L and trades"
        busy={busy}
        onClick={() => run(save)}
      >
        {busy ? 'Creating PDF…' : label}
      </Button>
      {notice}
    </>
  );
}
