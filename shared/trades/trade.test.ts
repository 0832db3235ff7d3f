/*
 * Runs the guard for journal changes over accepted and refused inputs.
 */
import { expect, it } from 'vitest';
import { isJournalChanges } from './trade';

// A commission may be 0 but a risk may not. `constructor` is refused although plain objects
// inherit it.
it.each<{ changes: unknown; expected: boolean }>([
  { changes: { journalNote: 'held too long', stopOverride: null }, expected: true },
  { changes: { commissionOverride: 0 }, expected: true },
  { changes: { riskOverride: 0 }, expected: false },
  { changes: { stopOverride: Number.NaN }, expected: false },
  { changes: { account: 'Sim1' }, expected: false },
  { changes: { constructor: 'x' }, expected: false },
])('$changes: $expected', ({ changes, expected }) => expect(isJournalChanges(changes)).toBe(expected));
