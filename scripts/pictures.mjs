import { join } from 'node:path';
import { build, NODE, prepare, run, runPackage } from './prepare.mjs';

prepare({ desktop: process.argv.includes('--open') });
build();
const sample = ['--ssr', 'sample/pictures.ts', '--outDir', 'dist/sample', '--logLevel', 'warn'];
runPackage('vite', 'build', '--config', 'vite.main.config.ts', ...sample);
// The sample trader's clock: the same pictures wherever they are taken.
const env = { ...process.env, TZ: 'America/New_York' };
run(NODE, [join('dist', 'sample', 'pictures.js'), ...process.argv.slice(2)], { env });
