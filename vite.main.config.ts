import { join } from 'node:path';
import { defineConfig } from 'vite';

/** Most of the driver's code serves to download a browser through a proxy, and would be loaded at every start. */
const NO_PROXY_AGENT = join(import.meta.dirname, 'main', 'platform', 'browser', 'noProxyAgent.ts');

/**
 * The back end. Its dependencies are loaded from node_modules at run time; an installed program holds them in its own
 * file, all but the database with its binary.
 */
export default defineConfig(({ mode }) => ({
  resolve: { alias: { 'proxy-agent': NO_PROXY_AGENT } },
  ssr: mode === 'installed' ? { noExternal: true, external: ['better-sqlite3'] } : {},
  build: {
    ssr: 'main/index.ts',
    outDir: 'dist/main',
    emptyOutDir: true,
    target: 'node26',
    sourcemap: mode !== 'installed',
    // Whoever hands the packages on hands on their licences too.
    license: mode === 'installed' && { fileName: 'licenses.md' },
  },
}));
