import type { CDPSession } from 'puppeteer-core';
import { FILE_GIVER } from '../../../bridge/wire';
import { filePath } from './filePath';

/** The path of the file that the page has handed over under this number; empty when it has none. */
export async function droppedFilePath(session: CDPSession, number: number): Promise<string> {
  if (!Number.isInteger(number)) return '';
  const { result } = await session.send('Runtime.evaluate', { expression: `globalThis.${FILE_GIVER}?.(${number})` });
  if (result.objectId === undefined) return '';
  return filePath(session, result.objectId);
}
