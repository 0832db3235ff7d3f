import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { build, NODE, prepare, ROOT } from './prepare.mjs';

prepare({ desktop: true });
build();
const program = spawn(NODE, [join(ROOT, 'dist', 'main', 'index.js')], { stdio: 'inherit' });
program.on('exit', (code) => process.exit(code ?? 1));
// The terminal sends Ctrl+C to both; the program saves what is being typed, and this script waits for it.
process.on('SIGINT', () => {});
for (const signal of ['SIGTERM', 'SIGHUP']) process.on(signal, () => program.kill(signal));
