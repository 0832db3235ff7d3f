import { Plus } from 'lucide-react';
import { useState } from 'react';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { AccountChoice } from '../../journal/accountChoices';
import { Button } from '../../kit/buttons/Button';
import { TradeFormDialog } from './TradeFormDialog';

type LogTradeButtonProps = { accounts: readonly AccountChoice[]; onAdded: (trade: StoredTrade) => void };

export function LogTradeButton({ accounts, onAdded }: LogTradeButtonProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button kind="log" icon={Plus} title="Log trade" onClick={() => setOpen(true)}>
        <span>Log trade</span>
      </Button>
      {isOpen && <TradeFormDialog accounts={accounts} onSaved={onAdded} onClose={() => setOpen(false)} />}
    </>
  );
}
