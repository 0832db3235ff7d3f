import { stat } from 'node:fs/promises';
import { fingerprintOf } from '../files/fileFingerprints';
import { loadTextFile, loadTextStart } from '../files/readTextFile';
import { looksLikeTradesList } from './tradesList';

type LoadedList = {
  /** Null while the file holds half a header, which lacks columns. */
  text: string | null;
  modified: Date;
  /** The file's after it was read. */
  fingerprint: string;
};

/** Null when the file is no Trades list. */
export async function loadTradesList(path: string, isFinished: boolean): Promise<LoadedList | null> {
  const start = await loadTextStart(path);
  if (!looksLikeTradesList(start)) return null;
  const text = isFinished || start.includes('\n') ? await loadTextFile(path) : null;
  const stats = await stat(path);
  return { text, modified: stats.mtime, fingerprint: fingerprintOf(stats) };
}
