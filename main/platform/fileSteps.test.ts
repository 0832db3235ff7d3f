import { spawn } from 'node:child_process';
import { mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { moveFile } from './fileSteps';

it('waits for what is in the way to go, but not for ever', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'kestrune-steps-'));
  const [from, to] = [join(folder, 'from'), join(folder, 'to')];
  for (const one of [from, to]) mkdirSync(one);
  writeFileSync(join(to, 'held'), '');
  expect(() => moveFile(from, to, 60)).toThrow('ENOTEMPTY');

  // Another process, since waiting blocks this one.
  const remove = "setTimeout(() => require('node:fs').rmSync(process.argv[1]), 100)";
  const other = spawn(process.execPath, ['-e', remove, join(to, 'held')]);
  moveFile(from, to, 10_000);
  expect(readdirSync(folder)).toEqual(['to']);
  other.kill();
  rmSync(folder, { recursive: true });
});
