import react from '@vitejs/plugin-react';
import { defineConfig } from 'vitest/config';

const BROWSER_TESTS = 'main/platform/browser/**/*.test.ts';

/**
 * Tests with a browser of their own: half as many at a time, after the others. Without a UTF-8 locale the browser opens
 * no file whose name has letters beyond ASCII.
 */
const WITH_BROWSER = { maxWorkers: '50%', sequence: { groupOrder: 1 }, env: { LC_ALL: 'C.UTF-8' } };

export default defineConfig({
  plugins: [react()],
  test: {
    // What the program logs of the faults that tests bring about would look like a failure. `--silent=false` shows it all.
    silent: 'passed-only',
    // Only what hangs is to fail for its time, not what a busy machine does slowly.
    testTimeout: 120_000,
    hookTimeout: 120_000,
    expect: { poll: { timeout: 30_000 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'unit',
          include: ['{shared,bridge,main,renderer,scripts,bench,sample}/**/*.test.{ts,tsx}'],
          exclude: [BROWSER_TESTS],
        },
      },
      { extends: true, test: { ...WITH_BROWSER, name: 'browser', include: [BROWSER_TESTS] } },
      {
        extends: true,
        test: { ...WITH_BROWSER, name: 'e2e', include: ['e2e/**/*.test.ts'], globalSetup: 'scripts/buildFirst.mjs' },
      },
    ],
  },
});
