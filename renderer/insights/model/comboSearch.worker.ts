import { type ComboQuestion, likelyCombos } from '../../../shared/edge/combos/likelyCombos';
import { answerRequests } from '../../kit/answerRequests';

answerRequests((question: ComboQuestion) => likelyCombos(question));
