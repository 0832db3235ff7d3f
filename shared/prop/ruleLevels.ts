import { roundCents } from '../values/money';
import type { PropRules } from './propRules';

/** The balance at which the threshold stops trailing; an evaluation never has one. */
export function lockLevel({ phase, size, lockAt }: PropRules): number | null {
  return phase === 'funded' && lockAt !== null ? roundCents(size + lockAt) : null;
}

/** The balance from which the whole drawdown lies above the locked threshold. */
export function safetyNet(rules: PropRules): number | null {
  const lock = lockLevel(rules);
  return lock === null ? null : roundCents(lock + rules.drawdown);
}
