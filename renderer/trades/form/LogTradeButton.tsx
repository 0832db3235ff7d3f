import { Plus } from 'lucide-react';
import { useState } from 'react';
import { Button } from '../../kit/buttons/Button';
import { TradeFormDialog } from './TradeFormDialog';

export function LogTradeButton() {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button kind="log" icon={Plus} title="Log trade" onClick={() => setOpen(true)}>
        <span>Log trade</span>
      </Button>
      {isOpen && <TradeFormDialog onClose={() => setOpen(false)} />}
    </>
  );
}
