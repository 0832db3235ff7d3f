import { monteCarloRuns } from '../../../shared/stats/monteCarlo';
import { answerRequests } from '../../kit/background/answerRequests';
import { RUN_OPTIONS } from './runOptions';

answerRequests((results: number[]) => monteCarloRuns(results, RUN_OPTIONS));
