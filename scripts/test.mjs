import { build, prepare, runPackage } from './prepare.mjs';

prepare();
runPackage('tsc', '--noEmit');
runPackage('biome', 'ci', '--error-on-warnings');
build();
runPackage('vitest', 'run');
