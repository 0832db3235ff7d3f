import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { StudyChart } from '../../../shared/settings/study';
import { isRecord, type KeyedRecord, textOf } from '../../../shared/values/checks';
import { compareText } from '../../../shared/values/compareText';
import { parseJson } from '../../../shared/values/parseJson';
import type { Journal } from '../../store/database';
import { namesIn } from '../files/namesIn';
import { patientLook } from '../files/patientLook';
import { isoInstant } from './isoInstant';
import { studyFolders } from './studyFolders';

/** A running study writes its status more often than this. */
const CONNECTED_MS = 15_000;

/** The charts that run or ran the companion study, the one heard of last first. */
export async function studyCharts(journal: Journal, now: number): Promise<StudyChart[]> {
  const charts = await Promise.all(
    studyFolders(journal).map(async (folder) =>
      (await readStatuses(folder)).map((status) => chartOf(status, folder, now)),
    ),
  );
  return charts.flat().sort((a, b) => compareText(b.lastSeen, a.lastSeen));
}

const readStatuses = patientLook<KeyedRecord[]>(async (folder) => {
  const statuses: KeyedRecord[] = [];
  for (const name of await namesIn(folder)) {
    if (!name.startsWith('status__') || !name.endsWith('.json')) continue;
    // The study rewrites its file while it runs: one that can't be read now is there again the next time.
    const status = parseJson(await readFile(join(folder, name), 'utf8').catch(() => ''));
    if (isRecord(status)) statuses.push(status);
  }
  return statuses;
}, []);

function chartOf(status: KeyedRecord, folder: string, now: number): StudyChart {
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
}
