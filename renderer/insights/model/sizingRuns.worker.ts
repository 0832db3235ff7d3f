import { dayRuns, type SizingRuns, sizingRuns } from '../../../shared/edge/sizing';
import { answerRequests } from '../../kit/background/answerRequests';

/** For a limit of a whole fall, and of a single day. */
export type SizingAnswer = { falls: SizingRuns; days: SizingRuns };
export type SizingQuestion = { results: readonly number[]; horizon?: number; fullestDay: number };

answerRequests(({ results, horizon, fullestDay }: SizingQuestion) => ({
  falls: sizingRuns(results, horizon),
  days: dayRuns(results, horizon, fullestDay),
}));
