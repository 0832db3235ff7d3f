import type { CDPSession } from 'puppeteer-core';
import { askPage } from './askPage';

/** The picture in the clipboard as a PNG file's bytes, or null when it holds none. */
export async function readClipboardImage(session: CDPSession): Promise<Uint8Array | null> {
  // Only the page in front may read the clipboard.
  await session.send('Page.bringToFront');
  const address = await askPage(session, 'clipboard-read', READ_IMAGE);
  if (typeof address !== 'string') return null;
  return Buffer.from(address.slice(address.indexOf(',') + 1), 'base64');
}

const READ_IMAGE = `(async () => {
  const item = (await navigator.clipboard.read()).find(({ types }) => types.includes('image/png'));
  if (!item) return null;
  const reader = new FileReader();
  reader.readAsDataURL(await item.getType('image/png'));
  await new Promise((resolve, reject) => { reader.onload = resolve; reader.onerror = reject; });
  return reader.result;
})()`;
