import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { useJournal } from '../../journal/journal';

type Answer = Awaited<ReturnType<typeof kestrune.importSierraTradesList>>;
export type TradesListImport = ReturnType<typeof useTradesListImport>;
export type TradesListOutcome = Exclude<Answer, { status: 'cancelled' }>;

/** An import of a Trades list that the trader starts, and its answer until it is closed or another takes its place. */
export function useTradesListImport(onImported?: () => void) {
  const { reloadJournal } = useJournal();
  const [importing, setImporting] = useState(false);
  const [outcome, setOutcome] = useState<TradesListOutcome | null>(null);

  const run = async (): Promise<void> => {
    setImporting(true);
    try {
      const answer = await kestrune.importSierraTradesList();
      if (answer.status !== 'cancelled') setOutcome(answer);
      if (answer.status === 'imported') {
        reloadJournal();
        onImported?.();
      }
    } finally {
      setImporting(false);
    }
  };
  return { importing, run, outcome, close: () => setOutcome(null) };
}
