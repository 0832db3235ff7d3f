import { spawn } from 'node:child_process';

/** Starts another program that shows its windows and lives on by itself; resolves once it runs. */
export function startProgram(program: string, args: readonly string[], verbatim = false): Promise<void> {
  return new Promise((resolve, reject) => {
    const child = spawn(program, args, {
      detached: true,
      stdio: 'ignore',
      windowsVerbatimArguments: verbatim,
    });
    child.once('error', reject);
    child.once('spawn', () => {
      child.unref();
      resolve();
    });
  });
}

export type StartProgram = typeof startProgram;
