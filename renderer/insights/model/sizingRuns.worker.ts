import { sizingRuns } from '../../../shared/edge/sizing';
import { answerRequests } from '../../kit/background/answerRequests';

export type SizingQuestion = { results: readonly number[]; horizon?: number };

answerRequests(({ results, horizon }: SizingQuestion) => sizingRuns(results, horizon));
