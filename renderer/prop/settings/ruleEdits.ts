import type { Account, AccountCommand } from '../../../shared/accounts/accounts';
import type { PropRules } from '../../../shared/prop/propRules';

/** Sends a command about an account; answers false when it was refused, once the accounts are loaded again. */
export type RunCommand = (command: AccountCommand) => Promise<boolean>;

export type SentRules = { rules: PropRules | null; balance: number };

/**
 * Edits of one account's rules, each saved at once and whole. The accounts load again only after a save, so until all
 * are answered each edit builds on the one before it. `show` is told what to go by meanwhile, and null when the loaded
 * account counts again.
 */
export function ruleEdits(show: (sent: SentRules | null) => void, onFailed: (failed: boolean) => void) {
  let sent: SentRules | null = null;
  let waiting = 0;
  const goBy = (next: SentRules | null) => {
    sent = next;
    show(next);
  };

  const send = async (run: RunCommand, command: AccountCommand, next: SentRules) => {
    goBy(next);
    waiting += 1;
    const isTaken = await run(command).catch(() => null);
    waiting -= 1;
    // A refusal has been told by then; a request that failed has not.
    onFailed(isTaken === null);
    if (!isTaken || waiting === 0) goBy(null);
  };

  return (account: Account, run: RunCommand, edit: (now: PropRules | null) => PropRules | null, withSize: boolean) => {
    const { name } = account;
    const now = sent ?? { rules: account.prop, balance: account.initialBalance };
    const rules = edit(now.rules);
    void send(run, { type: 'setProp', name, rules }, { ...now, rules });
    if (!withSize || rules === null || rules.size === now.balance) return;
    void send(run, { type: 'setInitialBalance', name, amount: rules.size }, { rules, balance: rules.size });
  };
}
