import { searchPlan } from '../../../shared/edge/plan/searchPlan';
import { answerRequests } from '../../kit/background/answerRequests';

answerRequests(searchPlan);
