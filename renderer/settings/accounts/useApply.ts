import { useEffect, useRef } from 'react';
import { type LongWork, useLongWork } from '../rows/longWork';
import { appliedText } from './texts';

export type ApplyMessage = { text: string; failed: boolean };

/** Carries out a change of past trades, after a backup, and keeps what came of it until other rates are entered. */
export function useApply(applying: LongWork<true, ApplyMessage>, entered: unknown, onApplied: () => void) {
  const { work, message } = useLongWork(applying);
  // By what they say: the same rates are read anew after each change of the journal.
  const rates = JSON.stringify(entered);
  const latest = useRef(rates);
  useEffect(() => {
    latest.current = rates;
    return () => applying.show({ message: null });
  }, [applying, rates]);
  const busy = work !== null;

  const apply = async (request: () => Promise<{ ok: true; changed: number } | { ok: false; message: string }>) => {
    applying.show({ work: true });
    try {
      const answer = await request();
      const text = answer.ok ? appliedText(answer.changed) : answer.message;
      // With years of trades it takes seconds. A rate entered meanwhile may have come too late for them.
      if (!answer.ok || latest.current === rates) applying.show({ message: { text, failed: !answer.ok } });
      if (answer.ok) onApplied();
    } finally {
      applying.show({ work: null });
    }
  };
  return {
    apply,
    busy,
    message: busy ? { text: 'Working…', failed: false } : message,
    clearMessage: () => applying.show({ message: null }),
  };
}
