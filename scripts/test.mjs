import { build, prepare, runPackage } from './prepare.mjs';

prepare();
runPackage('typescript', '--noEmit');
runPackage('@biomejs/biome', 'ci', '--error-on-warnings');
build();
runPackage('vitest', 'run');
