import { sizingRuns } from '../../../shared/edge/sizing';
import { answerRequests } from '../../kit/background/answerRequests';

export type SizingQuestion = { results: readonly number[]; horizon?: number; fullestDay: number };

answerRequests(({ results, horizon, fullestDay }: SizingQuestion) => sizingRuns(results, horizon, fullestDay));
