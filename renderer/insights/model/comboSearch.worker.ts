/*
 * Answers combination questions in a worker, so the page stays responsive meanwhile.
 */
import { type ComboQuestion, likelyCombos } from '../../../shared/edge/combos/likelyCombos';
import { answerRequests } from '../../kit/background/answerRequests';

answerRequests((question: ComboQuestion) => likelyCombos(question));
