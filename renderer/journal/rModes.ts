import type { RMode } from '../../shared/trades/risk';

/** The choices of the "R-value" setting. */
export const R_MODES: readonly { value: RMode; label: string }[] = [
  { value: 'net', label: 'Net R' },
  { value: 'gross', label: 'Gross R' },
];
