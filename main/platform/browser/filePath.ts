import type { CDPSession } from 'puppeteer-core';

/** Where a file of the page lies; empty when it lies on no disk. The page's object is let go. */
export async function filePath(session: CDPSession, objectId: string): Promise<string> {
  const { path } = await session.send('DOM.getFileInfo', { objectId });
  await session.send('Runtime.releaseObject', { objectId });
  return path;
}
