/*
 * Answers requests for screenshots: the name in the URL is decoded, looked up in the folder in use
 * at that moment, and its file read whole into memory. A name that leads to no picture gives null.
 */
import { readFile } from 'node:fs/promises';
import { extname } from 'node:path';
import { SCREENSHOT_SCHEME } from '../../shared/settings/media';
import type { Host, ServedFile } from '../platform/host';
import { screenshotsFolder } from './mediaFolder';
import { findPicture } from './screenshotFiles';

const TYPES: Readonly<Record<string, string>> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.webp': 'image/webp',
  '.gif': 'image/gif',
};

/** Lets the page show the files of the screenshots folder, and no others. */
export function serveScreenshots(host: Pick<Host, 'serveScheme'>): void {
  host.serveScheme(SCREENSHOT_SCHEME, readScreenshot);
}

async function readScreenshot({ pathname }: URL): Promise<ServedFile | null> {
  // Decoded before findPicture checks the name, so that an encoded slash counts as a slash there
  // and the name is turned down.
  const name = decoded(pathname.slice(1));
  const type = TYPES[extname(name)];
  const path = await findPicture(screenshotsFolder(), name);
  if (path === null || type === undefined) return null;
  // The file can vanish or be locked after it was found; that gives null too.
  try {
    return { type, bytes: await readFile(path) };
  } catch {
    return null;
  }
}

/** Nothing for a text that isn't properly encoded. */
function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return '';
  }
}
