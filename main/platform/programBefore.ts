import { spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { dirname, join } from 'node:path';
import { version } from '../../package.json';
import { discardFolders, whenFree } from './fileSteps';
import { PACKAGED, PROGRAM_FOLDER, programArguments } from './programFiles';
import { EXIT_CODES } from './startError';
import { startProgram } from './startProgram';

// An installer leaves the program before in place until the window of the new one has opened.

const FOLDER = join(dirname(PROGRAM_FOLDER), 'old');
const PROGRAM = join(FOLDER, 'Kestrune.exe');
/** Neither a checkout nor the program before itself. */
export const IS_INSTALLED = PACKAGED && PROGRAM_FOLDER !== FOLDER;
/** A virus scanner may look at it once more when it has ended. */
const FREE_WITHIN_MS = 60_000;

/** Starts this program and answers 0 once its window opens, however long that takes, or what it has ended with before. */
export function tryProgram(): Promise<number> {
  const program = spawn(process.execPath, programArguments(), {
    detached: true,
    stdio: ['ignore', 'ignore', 'ignore', 'ipc'],
  });
  return new Promise((resolve) => {
    program.once('message', () => resolve(0));
    program.once('error', () => resolve(EXIT_CODES.failed));
    // With 0 when another copy was first, and then shows its window, or when the trader has closed the window at once.
    program.once('exit', (code) => resolve(code ?? EXIT_CODES.failed));
  });
}

/** Whether an installer waits for this program's window, and brings the program before back if there is none. */
export function isOnTrial(): boolean {
  return process.connected === true;
}

/** The window has opened: this program works, and the one before isn't needed any more. */
export async function settleProgram(): Promise<void> {
  if (isOnTrial()) process.send?.('open');
  if (!IS_INSTALLED || !existsSync(FOLDER)) return;
  // Without its program file the rest is a leftover, whatever becomes of it.
  await whenFree(() => rm(PROGRAM, { force: true }), FREE_WITHIN_MS);
  await discardFolders([FOLDER]);
}

/**
 * Starts the program before, which says why; answers false when there is none, or when it would fare no better. An
 * installer does more, but it may have been cut off while it waited for this program's window.
 */
export async function startProgramBefore(why: string, exitCode: number): Promise<boolean> {
  // Often by a copy of this program, which still upgrades the journal while the trader starts it once more.
  if (exitCode === EXIT_CODES.journalHeld) return false;
  if (!IS_INSTALLED || !existsSync(PROGRAM)) return false;
  const word = `Kestrune ${version} doesn't start: the version before goes on, with your journal as it was. ${why}`;
  await startProgram(PROGRAM, [...process.execArgv, join(FOLDER, 'dist', 'main', 'index.js'), '--tell', word]);
  return true;
}
