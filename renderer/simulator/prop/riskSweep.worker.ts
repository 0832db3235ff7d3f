import { riskSweep } from '../../../shared/simulator/campaign/riskSweep';
import { answerRequests } from '../../kit/answerRequests';

answerRequests(riskSweep);
