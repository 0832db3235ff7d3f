/*
 * Opens the edit form for one trade and passes the saved trade on to the journal's `replaceTrade`.
 */
import { Pencil } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useJournal } from '../../journal/journal';
import { IconButton } from '../../kit/buttons/IconButton';
import { TradeFormDialog } from '../form/TradeFormDialog';

export function EditTradeButton({ trade }: { trade: StoredTrade }) {
  const { replaceTrade } = useJournal();
  // The dialog is mounted only while this is true, so each opening starts from the trade as it
  // then stands.
  const [editing, setEditing] = useState(false);
  return (
    <>
      <IconButton icon={Pencil} label="Edit trade" onClick={() => setEditing(true)} />
      {editing && <TradeFormDialog trade={trade} onSaved={replaceTrade} onClose={() => setEditing(false)} />}
    </>
  );
}
