import { useState } from 'react';
import { kestrune } from '../../../bridge/client';
import { chartKey, type ReplayResult } from '../../../shared/settings/study';
import { useLoaded } from '../../kit/background/useLoaded';
import { chartChoices, refOf } from './chartChoices';
import { failureOf, goTo } from './scReplay';

type Wanted = {
  symbols: readonly string[];
  account: string | undefined;
  /** The key of the chart chosen before. */
  chosen: string;
};

/** What a window needs that sends a chart to a moment: the charts to choose from, and the answer to its request. */
export function useReplay({ symbols, account, chosen }: Wanted) {
  const { value: found } = useLoaded(() => kestrune.getReplayCharts().catch(failureOf), []);
  const [answer, setAnswer] = useState<ReplayResult | null>(null);
  const [waiting, setWaiting] = useState(false);

  const choices = Array.isArray(found) ? chartChoices(found, symbols, account) : found;
  const chart = Array.isArray(choices)
    ? (choices.find((choice) => chartKey(choice) === chosen) ?? choices[0])
    : undefined;

  return {
    choices,
    chart,
    answer,
    forgetAnswer: () => setAnswer(null),
    waiting,
    async go(at: string, checkDepth: boolean): Promise<void> {
      if (!chart) return;
      setAnswer(null);
      setWaiting(true);
      setAnswer(await goTo({ chart: refOf(chart), at, checkDepth }));
      setWaiting(false);
    },
  };
}
