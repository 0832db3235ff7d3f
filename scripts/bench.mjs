import { build, prepare, run } from './prepare.mjs';

prepare();
build();
run('npx', ['--no-install', 'vite-node', 'bench/run.ts']);
