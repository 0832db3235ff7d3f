import { build, prepare, run } from './prepare.mjs';

prepare();
build();
run('npx', [
  '--no-install',
  'vite',
  'build',
  '--config',
  'vite.main.config.ts',
  '--ssr',
  'bench/run.ts',
  '--outDir',
  'dist/bench',
  '--logLevel',
  'warn',
]);
run(process.execPath, ['dist/bench/run.js']);
