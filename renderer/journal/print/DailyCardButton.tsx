/*
 * Offers a day's result card as a PDF: the button opens a dialog, which previews the card and
 * starts the save. Without trades it is disabled and its title says why.
 */
import { Share2 } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { useExportNotice } from '../../kit/messages/useExportNotice';
import { useHasTrades } from '../dayTradeCount';
import { DailyCardDialog } from './DailyCardDialog';

type DailyCardButtonProps = { day: string; trades: readonly StoredTrade[] };

export function DailyCardButton({ day, trades }: DailyCardButtonProps) {
  // The export's state lives here and not in the dialog, because the dialog closes before the save
  // begins; the busy label and the notice have to outlast it.
  const { busy, run, notice } = useExportNotice();
  const [open, setOpen] = useState(false);
  const whyNot = useHasTrades([day]) ? 'No trades on this day match these filters' : 'No trades on this day';
  return (
    <>
      <Button
        kind="quiet"
        icon={Share2}
        title={
          trades.length === 0
            ? whyNot
            : "The day's P&L as a card to share: the result, total balance and each prop firm with its logo"
        }
        busy={busy}
        disabled={trades.length === 0}
        onClick={() => setOpen(true)}
      >
        {busy ? 'Creating PDF…' : 'Daily P&L PDF'}
      </Button>
      {notice}
      {open && <DailyCardDialog day={day} trades={trades} run={run} onClose={() => setOpen(false)} />}
    </>
  );
}
