import { format } from 'node:util';
import { isBackingUp } from './host/backups/backupTurn';
import { writeLog } from './host/log';
import { startKestrune } from './host/startUp';
import { endRunningCopy } from './platform/singleCopy';
import { StartError } from './platform/startError';
import { systemFolders } from './platform/systemFolders';
import { tellTrader } from './platform/tellTrader';

/** Ctrl+C often comes twice: from the terminal and from the script that started the program. */
const ended = new Promise<void>((resolve) => {
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => resolve());
});

// How the installer clears the way for another version.
if (process.argv.includes('--end')) {
  await endRunningCopy(systemFolders().data);
  process.exit(0);
}

try {
  const running = await startKestrune();
  if (running !== null) {
    void ended.then(running.close);
    await running.closed;
    // Otherwise the system finishes the file at which a backup was broken off, on a slow drive for minutes.
    if (isBackingUp()) process.kill(process.pid, 'SIGKILL');
  }
  process.exit(0);
} catch (error) {
  if (error instanceof StartError) {
    writeLog('error', format('%O', error));
    await tellTrader(error.message);
  } else {
    // A fault, which keeps its stack.
    console.error(error);
    await tellTrader('Kestrune could not start. Its log tells why.');
  }
  process.exit(1);
}
