/*
 * Works out the day rules in a worker, for loss and for profit from the same trades, and returns
 * both in one answer.
 */
import { type DayRules, dayRuleRows } from '../../../shared/edge/simulation/dayRuleRows';
import type { RunInput } from '../../../shared/edge/simulation/runRules';
import { answerRequests } from '../../kit/background/answerRequests';

export type DayRulesOfBothKinds = { loss: DayRules; profit: DayRules };

answerRequests(
  (trades: RunInput): DayRulesOfBothKinds => ({
    loss: dayRuleRows(trades, 'loss'),
    profit: dayRuleRows(trades, 'profit'),
  }),
);
