export const RUNS = 1000;

/** The seed is fixed: the same trades always give the same picture. */
export const RUN_OPTIONS = { runs: RUNS, seed: 20260105 };
