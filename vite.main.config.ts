import { defineConfig } from 'vite';

/** The back end; its dependencies are loaded from node_modules at run time. */
export default defineConfig({
  build: {
    ssr: 'main/index.ts',
    outDir: 'dist/main',
    emptyOutDir: true,
    target: 'node26',
    sourcemap: true,
  },
});
