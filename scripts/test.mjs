import { build, prepare, run } from './prepare.mjs';

prepare();
run('npx', ['--no-install', 'tsc', '--noEmit']);
run('npx', ['--no-install', 'biome', 'ci', '--error-on-warnings']);
build();
run('npx', ['--no-install', 'vitest', 'run']);
