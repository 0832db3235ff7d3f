import { Pencil } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import { useAccountChoices } from '../../journal/accountChoices';
import { IconButton } from '../../kit/buttons/IconButton';
import { TradeFormDialog } from '../form/TradeFormDialog';

type EditTradeButtonProps = { trade: StoredTrade; onTradeUpdated: (trade: StoredTrade) => void };

export function EditTradeButton({ trade, onTradeUpdated }: EditTradeButtonProps) {
  const [editing, setEditing] = useState(false);
  const accounts = useAccountChoices();
  return (
    <>
      <IconButton icon={Pencil} label="Edit trade" onClick={() => setEditing(true)} />
      {editing && (
        <TradeFormDialog trade={trade} accounts={accounts} onSaved={onTradeUpdated} onClose={() => setEditing(false)} />
      )}
    </>
  );
}
