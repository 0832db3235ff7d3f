import { isOneOf } from '../../values/checks';

/** How many points an equity chart of a run has. */
export type EquityStep = 'trade' | 'day';

export const STEPS: readonly { value: EquityStep; label: string; title: string }[] = [
  { value: 'trade', label: 'Per trade', title: 'A point after every trade' },
  { value: 'day', label: 'Per day', title: 'A point at the end of every trading day' },
];

export function isStep(value: unknown): value is EquityStep {
  return isOneOf(
    value,
    STEPS.map((step) => step.value),
  );
}
