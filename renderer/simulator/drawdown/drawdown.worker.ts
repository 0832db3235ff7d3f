/*
 * Answers each drawdown question in a worker, projecting as many days as the question has day
 * ends.
 */
import { drawdownSummary } from '../../../shared/simulator/drawdown/drawdownSummary';
import { answerRequests } from '../../kit/background/answerRequests';
import { type DrawdownQuestion, PROJECTION } from './projection';

answerRequests(({ days, thresholds }: DrawdownQuestion) =>
  drawdownSummary(days, thresholds, { ...PROJECTION, horizon: days.ends.length }),
);
