import { build } from './prepare.mjs';

/** Journeys drive the built program: one that is run alone, too, finds it as its sources are now. */
export function setup() {
  const { NODE_ENV } = process.env;
  // The test runner's own would build the pages for developers.
  process.env.NODE_ENV = 'production';
  build();
  process.env.NODE_ENV = NODE_ENV;
}
