import { useState } from 'react';
import { appliedText } from './texts';

export type ApplyMessage = { text: string; failed: boolean };

/** Carries out a change of past trades and keeps what came of it. */
export function useApply(onApplied: () => void) {
  const [busy, setBusy] = useState(false);
  const [message, setMessage] = useState<ApplyMessage | null>(null);

  const apply = async (request: () => Promise<{ ok: true; changed: number } | { ok: false; message: string }>) => {
    setBusy(true);
    try {
      const answer = await request();
      setMessage(
        answer.ok ? { text: appliedText(answer.changed), failed: false } : { text: answer.message, failed: true },
      );
      if (answer.ok) onApplied();
    } finally {
      setBusy(false);
    }
  };
  return { apply, busy, message, clearMessage: () => setMessage(null) };
}
