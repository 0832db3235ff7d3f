import { useEffect, useRef, useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { changesCoreFields, type TradeDraft } from '../../../shared/trades/draft';
import type { JournalChanges, StoredTrade } from '../../../shared/trades/trade';
import type { Stored } from './tradeEntry';

type TradeSavingOptions = {
  opened: Stored | null;
  onSaved: (trade: StoredTrade) => void;
  onClose: () => void;
};

/** Sends the form to the journal: the trade itself first, then what the trader adds to it. */
export function useTradeSaving({ opened, onSaved, onClose }: TradeSavingOptions) {
  const [stored, setStored] = useState(opened);
  const [saving, setSaving] = useState(false);
  const [failed, setFailed] = useState(false);

  // What is under way goes on when the trader closes the dialog, and must not close the next one.
  const isOpen = useRef(true);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const run = async (failure: string, work: () => Promise<void>): Promise<void> => {
    setSaving(true);
    setFailed(false);
    try {
      await work();
      if (isOpen.current) onClose();
    } catch (error) {
      console.error(failure, error);
      setFailed(true);
      setSaving(false);
    }
  };

  const saveTrade = async (draft: TradeDraft, changes: JournalChanges): Promise<void> => {
    const isSent = !stored || changesCoreFields(stored.trade, stored.draft, draft);
    const trade = !stored
      ? await kestrune.addTrade(draft, changes.commissionOverride ?? null)
      : isSent
        ? await kestrune.editTrade(stored.trade.id, draft)
        : stored.trade;
    if (!trade) return;
    // From here on the journal has it: should the rest fail, the next press must not add it again.
    setStored({ trade, draft });
    try {
      onSaved((await kestrune.updateJournalFields(trade.id, changes)) ?? trade);
    } catch (error) {
      if (isSent) onSaved(trade);
      throw error;
    }
  };

  return {
    /** What the journal holds of the trade in the form; null until a new one is added. */
    stored,
    saving,
    failed,
    save: (draft: TradeDraft, changes: JournalChanges) =>
      run('Saving the trade failed', () => saveTrade(draft, changes)),
    reset: (id: number) =>
      run('Resetting the trade failed', async () => {
        const trade = await kestrune.resetTradeEdits(id);
        if (trade) onSaved(trade);
      }),
  };
}
