import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';

/** The pages. */
export default defineConfig({
  root: 'renderer',
  plugins: [react()],
  build: {
    outDir: '../dist/renderer',
    emptyOutDir: true,
    target: 'chrome131',
    // The page's content policy allows no data: fonts or scripts.
    assetsInlineLimit: 0,
    // Scripts come when they are needed; the styles come at once, in an order that stays the same.
    cssCodeSplit: false,
    chunkSizeWarningLimit: 4000,
    // Whoever hands the packages on hands on their licences too.
    license: { fileName: 'licenses.md' },
  },
  worker: { format: 'es' },
});
