import type { ComboTable } from '../../../shared/edge/combos/comboTable';
import { likelyCombos } from '../../../shared/edge/combos/likelyCombos';
import { answerRequests } from '../../kit/answerRequests';

export type ComboQuestion = { table: ComboTable; minTrades: number };

answerRequests(({ table, minTrades }: ComboQuestion) => likelyCombos(table, minTrades));
