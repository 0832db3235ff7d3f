/*
 * Opens the form for a new trade from a labelled button and passes the saved trade on.
 */
import { Plus } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { Button } from '../../kit/buttons/Button';
import { TradeFormDialog } from './TradeFormDialog';

export function LogTradeButton({ onAdded }: { onAdded: (trade: StoredTrade) => void }) {
  const [isOpen, setOpen] = useState(false);
  // The form is mounted only while open, so each opening starts with fresh boxes.
  return (
    <>
      <Button kind="log" icon={Plus} title="Log trade" onClick={() => setOpen(true)}>
        <span>Log trade</span>
      </Button>
      {isOpen && <TradeFormDialog onSaved={onAdded} onClose={() => setOpen(false)} />}
    </>
  );
}
