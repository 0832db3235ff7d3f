/*
 * Builds the program and the benchmark, then runs the benchmark with the arguments given to this
 * script.
 */
import { join } from 'node:path';
import { build, NODE, prepare, run, runPackage } from './prepare.mjs';

prepare();
build();
const bench = ['--ssr', 'bench/run.ts', '--outDir', 'dist/bench', '--logLevel', 'warn'];
runPackage('vite', 'build', '--config', 'vite.main.config.ts', ...bench);
run(NODE, [join('dist', 'bench', 'run.js'), ...process.argv.slice(2)]);
