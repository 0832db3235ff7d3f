import { useState } from 'react';
import type { RuleSearch } from '../../../shared/simulator/goals/findRules';
import type { GoalOptimization } from '../../../shared/simulator/goals/optimize';
import { useLastAnswer } from '../../kit/useLastAnswer';
import { workerTask } from '../../kit/useWorker';

const SEARCH = workerTask<RuleSearch, GoalOptimization | null>(
  () => new Worker(new URL('./findRules.worker.ts', import.meta.url), { type: 'module' }),
);

/** A search that the trader starts. `key` names what it depends on, so that older results can be told. */
export function useRuleSearch(key: string) {
  const [asked, ask] = useState<{ search: RuleSearch; key: string } | null>(null);
  const { answer, failed, waiting } = useLastAnswer(SEARCH, asked?.search ?? null);
  const isStale = asked !== null && asked.key !== key;
  return {
    start: (search: RuleSearch) => ask({ search, key }),
    /** Null when there was nothing to try, undefined before the first search. */
    found: answer,
    failed,
    /** A search for something else may be overtaken. */
    isRunning: waiting && !isStale,
    isStale,
  };
}
