import { roundCents } from '../values/money';
import type { PropRules } from './propRules';

/** The balance at which the threshold stops trailing; an evaluation and a static account never have one. */
export function lockLevel({ phase, drawdownMode, size, lockAt }: PropRules): number | null {
  return phase === 'funded' && drawdownMode !== 'static' && lockAt !== null ? roundCents(size + lockAt) : null;
}

/** The balance from which the whole drawdown lies above the locked threshold. */
export function safetyNet(rules: PropRules): number | null {
  const lock = lockLevel(rules);
  return lock === null ? null : roundCents(lock + rules.drawdown);
}
