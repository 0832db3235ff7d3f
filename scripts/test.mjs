/*
 * Readies the checkout, then checks types, style and tests; the first failure ends it.
 */
import { build, prepare, runPackage, tryBrowser } from './prepare.mjs';

prepare();
tryBrowser();
runPackage('typescript', '--noEmit');
runPackage('@biomejs/biome', 'ci', '--error-on-warnings');
build();
runPackage('vitest', 'run');
