import { join } from 'node:path';
import { build, NODE, prepare, run, runPackage } from './prepare.mjs';

prepare();
build();
const bench = ['--ssr', 'bench/run.ts', '--outDir', 'dist/bench', '--logLevel', 'warn'];
runPackage('vite', 'build', '--config', 'vite.main.config.ts', ...bench);
// Each in a process of its own: what one leaves in memory would slow the next.
for (const part of ['journal', 'statistics', 'insights', 'simulations', 'prices'])
  run(NODE, [join('dist', 'bench', 'run.js'), part]);
