/*
 * Worker entry that answers search requests with findRules, off the interface's thread.
 */
import { findRules } from '../../../shared/simulator/goals/findRules';
import { answerRequests } from '../../kit/background/answerRequests';

answerRequests(findRules);
