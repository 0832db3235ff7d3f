/*
 * Holds what the page and its drawdown worker share: the question's shape and the run options.
 */
import type { SimDays } from '../../../shared/simulator/days/simDays';
import type { DrawdownThresholds } from '../../../shared/simulator/drawdown/pathDrawdown';

export type DrawdownQuestion = { days: SimDays; thresholds: DrawdownThresholds };

/**
 * The page prints the number of runs from here too, so its note agrees with the worker.
 */
export const PROJECTION = { runs: 1000, seed: 20261012 };
