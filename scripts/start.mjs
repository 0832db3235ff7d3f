import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { build, prepare, ROOT } from './prepare.mjs';

prepare({ desktop: true });
build();
await import(pathToFileURL(join(ROOT, 'dist', 'main', 'index.js')).href);
