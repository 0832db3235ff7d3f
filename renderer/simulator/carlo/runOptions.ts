/**
 * Fixes the number of runs and a constant seed for simulations that take these options.
 */
export const RUN_OPTIONS = { runs: 1000, seed: 20261008 };
