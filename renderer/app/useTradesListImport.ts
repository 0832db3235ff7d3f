/*
 * Runs an import over the bridge and holds two states for its caller: whether it is under way, and
 * the last answer until close clears it. A cancelled import leaves the earlier outcome as it was.
 */
import { useState } from 'react';
import { kestrune } from '../../bridge/client';

type Answer = Awaited<ReturnType<typeof kestrune.importSierraTradesList>>;
export type TradesListOutcome = Exclude<Answer, { status: 'cancelled' }>;

/** The import that the Data menu starts, and its answer until the trader has read it. */
export function useTradesListImport(onImported: () => void) {
  const [importing, setImporting] = useState(false);
  const [outcome, setOutcome] = useState<TradesListOutcome | null>(null);

  const run = async (): Promise<void> => {
    setImporting(true);
    try {
      const answer = await kestrune.importSierraTradesList();
      if (answer.status !== 'cancelled') setOutcome(answer);
      if (answer.status === 'imported') onImported();
    } finally {
      // Also runs when the request fails; the error then goes on to whoever called run, with
      // outcome unchanged.
      setImporting(false);
    }
  };
  return { importing, run, outcome, close: () => setOutcome(null) };
}
