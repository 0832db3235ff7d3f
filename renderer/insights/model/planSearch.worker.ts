import { searchPlan } from '../../../shared/edge/plan/searchPlan';
import { answerRequests } from '../../kit/answerRequests';

answerRequests(searchPlan);
