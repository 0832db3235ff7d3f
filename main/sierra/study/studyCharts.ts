import { join } from 'node:path';
import type { StudyChart } from '../../../shared/settings/study';
import { textOf } from '../../../shared/values/checks';
import { compareText } from '../../../shared/values/compareText';
import { readJsonRecord } from '../../platform/readJsonRecord';
import type { Journal } from '../../store/database';
import { isoInstant } from './isoInstant';
import { namesIn } from './namesIn';
import { foundStudyFolders } from './studyFolders';

/** A running study writes its status more often than this. */
const CONNECTED_MS = 15_000;

/** The charts that run or ran the companion study, the one heard of last first. */
export function studyCharts(journal: Journal, now: number): StudyChart[] {
  return foundStudyFolders(journal)
    .flatMap((folder) => chartsIn(folder, now))
    .sort((a, b) => compareText(b.lastSeen, a.lastSeen));
}

/** The study rewrites its files while it runs: one that can't be read now is there again the next time. */
function chartsIn(folder: string, now: number): StudyChart[] {
  return namesIn(folder)
    .filter((name) => name.startsWith('status__') && name.endsWith('.json'))
    .map((name) => readJsonRecord(join(folder, name)))
    .filter((status) => status !== undefined)
    .map((status) => {
      const lastSeen = textOf(status.time);
      return {
        symbol: textOf(status.symbol),
        account: textOf(status.account),
        tradeSymbol: textOf(status.tradeSymbol),
        lastSeen,
        connected: now - isoInstant(lastSeen) < CONNECTED_MS,
        version: textOf(status.study),
        ...(typeof status.resent === 'string' ? { resent: status.resent } : {}),
        folder,
      };
    });
}
