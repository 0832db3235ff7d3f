import { findRules } from '../../../shared/simulator/goals/findRules';
import { answerRequests } from '../../kit/answerRequests';

answerRequests(findRules);
