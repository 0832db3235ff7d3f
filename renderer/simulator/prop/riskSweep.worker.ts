/*
 * Worker entry that runs riskSweep for its requests, apart from the projection's worker.
 */
import { riskSweep } from '../../../shared/simulator/campaign/riskSweep';
import { answerRequests } from '../../kit/background/answerRequests';

answerRequests(riskSweep);
