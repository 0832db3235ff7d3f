/*
 * Worker entry that answers projection requests with project, off the interface's thread.
 */
import { project } from '../../../shared/simulator/campaign/project';
import { answerRequests } from '../../kit/background/answerRequests';

answerRequests(project);
