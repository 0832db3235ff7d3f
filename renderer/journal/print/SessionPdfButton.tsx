import { FileDown } from 'lucide-react';
import type { RMode } from '../../../shared/trades/risk';
import type { TagGroup } from '../../../shared/trades/tags';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { useExportNotice } from '../../kit/messages/useExportNotice';
import { useResultUnit } from '../resultUnit';
import { pdfNotice } from './pdfNotice';
import { reportPrefs } from './reportPrefs';

type SessionPdfButtonProps = {
  day: string;
  trades: readonly StoredTrade[];
  rMode: RMode;
  tagGroups: readonly TagGroup[];
  label?: string;
};

export function SessionPdfButton({ day, trades, rMode, tagGroups, label = 'Share as PDF' }: SessionPdfButtonProps) {
  const { busy, run, notice } = useExportNotice();
  const result = useResultUnit();
  const save = async () => {
    const { exportSessionReport } = await import('./session/exportSessionReport');
    return pdfNotice(await exportSessionReport({ day, trades, result, rMode, tagGroups, prefs: reportPrefs() }));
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
