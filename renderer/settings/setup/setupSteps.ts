/**
 * The order here is the order of the setup: useSetup keeps an index into this list.
 */
export const STEPS = ['welcome', 'days', 'commissions', 'import', 'autoImport', 'done'] as const;
export type SetupStep = (typeof STEPS)[number];

/**
 * The Record type demands a title for each step.
 */
export const STEP_TITLES: Record<SetupStep, string> = {
  welcome: 'Welcome to Kestrune',
  days: 'Your trading days',
  commissions: 'Commissions',
  import: 'Import your trades',
  autoImport: 'Import automatically',
  done: "You're all set",
};
