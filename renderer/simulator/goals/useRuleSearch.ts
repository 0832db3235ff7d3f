import { useState } from 'react';
import type { RuleSearch } from '../../../shared/simulator/goals/findRules';
import type { GoalOptimization } from '../../../shared/simulator/goals/optimize';
import { type Asked, useLatestAnswer } from '../../kit/background/useLatestAnswer';
import { workerTask } from '../../kit/background/useWorker';

const SEARCH = workerTask<RuleSearch, GoalOptimization | null>(
  () => new Worker(new URL('./findRules.worker.ts', import.meta.url), { type: 'module' }),
);

/** A search that the trader starts. `key` names what it depends on, so that older results can be told. */
export function useRuleSearch(key: string) {
  const [asked, ask] = useState<Asked<RuleSearch, string> | null>(null);
  const { latest, isCurrent, failed } = useLatestAnswer(SEARCH, asked);
  return {
    start: (search: RuleSearch) => ask({ question: search, about: key }),
    /** Null when there was nothing to try, undefined before the first search. */
    found: latest?.answer,
    isStale: latest !== null && latest.about !== key,
    failed,
    /** A search for something else may be overtaken. */
    isRunning: asked?.about === key && !isCurrent && !failed,
  };
}
