import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';

/** Starts another program that shows its windows and lives on by itself; resolves once it runs. */
export async function startProgram(program: string, args: readonly string[], verbatim = false): Promise<void> {
  await start(program, args, verbatim);
}

export type StartProgram = typeof startProgram;

/** Starts one in the same way; resolves when it has ended. */
export async function finishProgram(program: string, args: readonly string[]): Promise<void> {
  await once(await start(program, args, false), 'exit');
}

function start(program: string, args: readonly string[], verbatim: boolean): Promise<ChildProcess> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, {
      detached: true,
      stdio: 'ignore',
      windowsVerbatimArguments: verbatim,
    });
    child.once('error', reject);
    child.once('spawn', () => {
      child.unref();
      resolve(child);
    });
  });
}
