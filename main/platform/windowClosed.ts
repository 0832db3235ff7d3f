import { once } from 'node:events';
import type { Browser } from 'puppeteer-core';
import { pause } from './pause';

/** The trader has closed the window before it showed the page: nothing has failed. */
export class WindowClosed extends Error {
  override name = 'WindowClosed';
}

/** A browser still writes into its profile after its last window has gone. */
const ENDS_WITHIN_MS = 10_000;

/**
 * Whether the trader has closed the window that something was just asked of. Any call can fail at that moment, each in
 * its own way; only the browser's end tells.
 */
export async function wasClosed(browser: Browser): Promise<boolean> {
  const program = browser.process();
  if (program === null) return false;
  const isRunning = program.exitCode === null && program.signalCode === null;
  if (isRunning) await Promise.race([once(program, 'exit'), pause(ENDS_WITHIN_MS)]);
  return program.exitCode === 0;
}
