import { defineConfig } from 'vite';

/**
 * The back end. Its dependencies are loaded from node_modules at run time; an installed program holds them in its own
 * file, all but the database with its binary.
 */
export default defineConfig(({ mode }) => ({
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
