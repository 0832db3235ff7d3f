/*
 * Runs a second Node process that leaves a file read hanging and then ends itself, and judges it
 * by its signal and its output.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';

it.skipIf(process.platform === 'win32')('ends also while a drive never answers, after all that ends with it', () => {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-end-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  // Whoever opens it to read waits for somebody to write.
  const silent = join(folder, 'silent');
  // Opening a named pipe without a writer blocks, which stands for the drive that never answers.
  execFileSync('mkfifo', [silent]);
  const program = `import { readFile } from 'node:fs/promises';
    import { endProcess, slowFileWork } from ${JSON.stringify(join(import.meta.dirname, 'endProcess.ts'))};
    process.on('exit', () => console.log('dialogs closed'));
    void slowFileWork(readFile(${JSON.stringify(silent)}));
    endProcess();`;
  const ended = spawnSync(process.execPath, ['--input-type=module', '-e', program], { timeout: 30_000 });
  // The timeout would end a hanging process with SIGTERM, so SIGKILL shows that it ended itself;
  // the printed line shows that its exit listener ran first.
  expect(ended).toMatchObject({ signal: 'SIGKILL', stdout: Buffer.from('dialogs closed\n') });
});
