import { appendFileSync, existsSync, mkdirSync, readFileSync, renameSync, rmSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { format } from 'node:util';
import { type Versions, versionLine } from './appVersions';

type LogLevel = 'info' | 'warn' | 'error';

const MAX_BYTES = 1_000_000;
const RECENT_LINES = 300;

let currentFile: string | null = null;
let mirrored = false;

export function logFolder(dataFolder: string): string {
  return join(dataFolder, 'logs');
}

/** Opens the log; from here on it also takes every reported error and warning, and what nothing else catches. */
export function openLog(dataFolder: string): void {
  const folder = logFolder(dataFolder);
  mkdirSync(folder, { recursive: true });
  currentFile = join(folder, 'kestrune.log');
  if (!mirrored) mirrorReports();
  mirrored = true;
}

/** Begins the record of a run. A copy that only shows the running one leaves none. */
export function startLog(versions: Versions): void {
  writeLog('info', `Kestrune started · ${versionLine(versions)}`);
}

export function writeLog(level: LogLevel, message: string): void {
  if (currentFile === null) return;
  try {
    if (existsSync(currentFile) && statSync(currentFile).size > MAX_BYTES) {
      const older = currentFile.replace(/\.log$/, '.old.log');
      rmSync(older, { force: true });
      renameSync(currentFile, older);
    }
    appendFileSync(currentFile, `${new Date().toISOString()} ${level.toUpperCase()} ${message}\n`);
  } catch {
    // A full disk must not stop the program, and reporting it would come back here.
  }
}

/** The last lines of the log, the older file first. */
export function recentLog(dataFolder: string): string[] {
  return ['kestrune.old.log', 'kestrune.log']
    .flatMap((name) => readLines(join(logFolder(dataFolder), name)))
    .slice(-RECENT_LINES);
}

function readLines(file: string): string[] {
  try {
    return readFileSync(file, 'utf8')
      .split('\n')
      .filter((line) => line !== '');
  } catch {
    return [];
  }
}

function mirrorReports(): void {
  for (const level of ['error', 'warn'] as const) {
    const print = console[level].bind(console);
    console[level] = (...values: unknown[]) => {
      print(...values);
      writeLog(level, values.map((value) => (typeof value === 'string' ? value : format('%O', value))).join(' '));
    };
  }
  // The program goes on: one failed piece of work must not end the trader's session.
  process.on('uncaughtException', (error) => console.error(`Uncaught: ${error.stack ?? error.message}`));
  process.on('unhandledRejection', (reason) => console.error(`Unhandled rejection: ${format('%O', reason)}`));
}
