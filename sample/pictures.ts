/*
 * Makes a sample journal in a temporary folder, starts the program on it, and either takes
 * pictures or, with --open, leaves the window to the user until it is closed. The folder is
 * removed at the end, also after an error.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { startKestrune } from '../main/host/startUp';
import { moveClock, SAMPLE_NOW } from './clock';
import { makeJournal } from './makeJournal';
import { takePictures } from './takePictures';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { to: { type: 'string', default: join(tmpdir(), 'kestrune-pictures') }, open: { type: 'boolean' } },
});

// Comes before the journal is made and the program started, so that both run under the moved
// clock.
moveClock(SAMPLE_NOW);
const folder = mkdtempSync(join(tmpdir(), 'kestrune-sample-'));
let failed = false;
try {
  await makeJournal(folder);
  const running = await startKestrune({ dataFolder: folder, headless: !values.open });
  if (running === null) throw new Error('Another copy runs on the sample journal');
  // Ctrl+C closes the window first, and the journal is removed as ever.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => void running.close());
  try {
    // The page has a clock of its own. The script runs only in documents loaded from now on, hence
    // the reload.
    await running.page.evaluateOnNewDocument(moveClock, SAMPLE_NOW);
    await running.page.reload();
    if (values.open) await running.closed;
    else await takePictures(running.page, values.to, positionals);
  } finally {
    await running.close();
  }
} catch (error) {
  console.error(error);
  // Only noted here, since exiting at once would leave the folder behind.
  failed = true;
}
rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
process.exit(failed ? 1 : 0);
