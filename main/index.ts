import { format, parseArgs } from 'node:util';
import { logFolder, writeLog } from './host/log';
import { startKestrune } from './host/startUp';
import { endProcess } from './platform/endProcess';
import { isOnTrial, settleProgram, startProgramBefore, tryProgram } from './platform/programBefore';
import { endRunningCopy } from './platform/singleCopy';
import { EXIT_CODES, StartError } from './platform/startError';
import { systemFolders } from './platform/systemFolders';
import { tellTrader } from './platform/tellTrader';

/** Ctrl+C often comes twice: from the terminal and from the script that started the program. */
const ended = new Promise<void>((resolve) => {
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.on(signal, () => resolve());
});

/** What installers ask of the program; an older one passes over what a newer one may ask besides. */
const { values: asked } = parseArgs({
  strict: false,
  options: {
    /** Ends the running copy, to clear the way for another version. */
    end: { type: 'boolean' },
    /** Starts the program, and ends with 0 once its window is open, or with what keeps it from opening. */
    try: { type: 'boolean' },
    /** Says why another version is not installed. */
    tell: { type: 'string' },
  },
});
if (asked.end) {
  await endRunningCopy(systemFolders().data);
  process.exit(0);
}
if (asked.try) process.exit(await tryProgram());

try {
  const running = await startKestrune();
  const told = typeof asked.tell === 'string' ? tellTrader(asked.tell) : null;
  if (running === null) {
    await told;
  } else {
    void settleProgram();
    void ended.then(running.close);
    await running.closed;
  }
  endProcess();
} catch (error) {
  let word = `Kestrune could not start. The log tells why; it is in ${logFolder(systemFolders().data)}.`;
  let { failed: exitCode } = EXIT_CODES;
  if (error instanceof StartError) {
    writeLog('error', format('%O', error));
    word = error.message;
    exitCode = error.exitCode;
  } else {
    // A fault, which keeps its stack.
    console.error(error);
  }
  if (!isOnTrial() && !(await startProgramBefore(word, exitCode))) await tellTrader(word);
  process.exit(exitCode);
}
