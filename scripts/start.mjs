import { spawn } from 'node:child_process';
import { join } from 'node:path';
import { build, NODE, prepare, ROOT } from './prepare.mjs';

prepare({ desktop: true });
build();
const program = spawn(NODE, [join(ROOT, 'dist', 'main', 'index.js')], { stdio: 'inherit' });
program.on('exit', (code) => process.exit(code ?? 1));
// The program saves what is being typed and ends by itself; this script waits for it. Windows knows no signals: there
// the console tells both, and `kill` would end the program on the spot.
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  process.on(signal, () => process.platform !== 'win32' && program.kill(signal));
}
