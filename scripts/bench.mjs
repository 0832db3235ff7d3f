import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, prepare, ROOT, runPackage } from './prepare.mjs';

prepare();
build();
const bench = ['--ssr', 'bench/run.ts', '--outDir', 'dist/bench', '--logLevel', 'warn'];
runPackage('vite', 'build', '--config', 'vite.main.config.ts', ...bench);
await import(pathToFileURL(join(ROOT, 'dist', 'bench', 'run.js')).href);
