import { project } from '../../../shared/simulator/campaign/project';
import { answerRequests } from '../../kit/answerRequests';

answerRequests(project);
