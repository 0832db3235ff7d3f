import { rename, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import { inTurn } from '../files/inTurn';
import { patientLook } from '../files/patientLook';
import { isNotFound } from '../files/readTextFile';
import { forgetFailure, logFailure } from './repeatedFailures';

const COMMANDS_FILE = 'kestrune-commands.txt';
const FAILED = 'Writing the commands file failed';

type ReplayCommand = { id: string; symbol: string; account: string } & (
  | { action: 'start'; at: string }
  | { action: 'stop' }
);

// Every write repeats both, so that a resend doesn't wipe out a replay and the other way round. The study tells by
// the ids what it has carried out already.
let lastResend: string | null = null;
const lastReplays = new Map<string, ReplayCommand>();

/** Folders whose commands file was locked when a resend was asked for. */
const waiting = new Set<string>();

/** Asks the study in each folder to write its fills again, as soon as its commands file can be written. */
export async function sendResendCommand(folders: readonly string[], id: string): Promise<void> {
  lastResend = id;
  for (const folder of folders) waiting.add(folder);
  await Promise.all(folders.map(writeWaitingCommand));
}

/** Writes the command that a folder's file was locked for. */
export const writeWaitingCommand = patientLook(async (folder) => {
  // Taken off first: the next one may be asked for while this one is written.
  if (!waiting.delete(folder)) return;
  try {
    await writeCommands(folder, lastReplays.get(folder));
    forgetFailure(FAILED, folder);
  } catch (error) {
    if (isNotFound(error)) return;
    waiting.add(folder);
    logFailure(FAILED, folder, error);
  }
}, undefined);

/** A command that can't be written is forgotten: the next resend must not start a replay that the trader gave up. */
export function sendReplayCommand(folder: string, command: ReplayCommand): Promise<void> {
  const send = async () => {
    // One that had to wait for the file must not replace a later one.
    if (Number(lastReplays.get(folder)?.id ?? 0) > Number(command.id)) return;
    await writeCommands(folder, command);
    lastReplays.set(folder, command);
  };
  return inTurn(folder, send, 'short');
}

async function writeCommands(folder: string, replay?: ReplayCommand): Promise<void> {
  const path = join(folder, COMMANDS_FILE);
  // The study reads every moment: a rename never shows it half a file.
  await writeFile(`${path}.tmp`, commandsText(lastResend, replay));
  await rename(`${path}.tmp`, path);
}

function commandsText(resend: string | null, replay?: ReplayCommand): string {
  const lines = ['# Written by Kestrune Trading Journal; read by the Kestrune Fillwire study.'];
  if (resend !== null) lines.push(`resend=${resend}`);
  if (replay) {
    lines.push(
      `replay=${replay.id}`,
      `replayAction=${replay.action}`,
      `replaySymbol=${replay.symbol}`,
      `replayAccount=${replay.account}`,
    );
    if (replay.action === 'start') lines.push(`replayAt=${replay.at}`);
  }
  return lines.map((line) => `${line}\r\n`).join('');
}
