/*
 * Offers the given trades as a PDF report and shows how the export went. A click sorts a copy of
 * them, awaits the save function from useTradingReport and turns its outcome into the notice
 * beside the button. With no trades the button is disabled.
 */
import { FileDown } from 'lucide-react';
import { byEntry } from '../../../shared/trades/entryOrder';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { useExportNotice } from '../../kit/messages/useExportNotice';
import { pdfNotice } from './pdfNotice';
import { useTradingReport } from './useTradingReport';

export function ExportReportButton({ trades }: { trades: readonly StoredTrade[] }) {
  const { busy, run, notice } = useExportNotice();
  const saveReport = useTradingReport();
  return (
    <>
      <Button
        icon={FileDown}
        title="Save a PDF report of the ticked trades"
        busy={busy}
        disabled={trades.length === 0}
        onClick={() => run(async () => pdfNotice(await saveReport(newestFirst(trades))))}
      >
        {busy ? 'Creating PDF…' : 'Export PDF'}
      </Button>
      {notice}
    </>
  );
}

/** Exits of the same second count in the order given, and no figure may depend on how the table is sorted. */
function newestFirst(trades: readonly StoredTrade[]): readonly StoredTrade[] {
  // toSorted leaves the caller's array as it was. Swapping the arguments reverses byEntry while
  // ties keep their given order, since the sort is stable; sorting first and reversing the result
  // would flip the ties as well.
  return trades.toSorted((a, b) => byEntry(b, a));
}
