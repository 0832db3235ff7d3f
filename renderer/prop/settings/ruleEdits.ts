import type { Account, AccountCommand } from '../../../shared/accounts/accounts';
import type { PropRules } from '../../../shared/prop/propRules';
import { firstRules } from './refill';

/** Sends a command about an account; answers false when it was refused, once the accounts are loaded again. */
export type RunCommand = (command: AccountCommand) => Promise<boolean>;

export type SentRules = { rules: PropRules | null; balance: number };
export type RuleEdit = (now: SentRules) => SentRules;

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

  return (account: Account, run: RunCommand, edit: RuleEdit) => {
    const { name } = account;
    const now = sent ?? storedRules(account);
    const next = edit(now);
    void send(run, { type: 'setProp', name, rules: next.rules }, { ...now, rules: next.rules });
    if (next.balance === now.balance) return;
    void send(run, { type: 'setInitialBalance', name, amount: next.balance }, next);
  };
}

export function storedRules({ prop, initialBalance }: Account): SentRules {
  return { rules: prop, balance: initialBalance };
}

/** An edit of the rules that there are; `withSize` makes their size the account's starting balance as well. */
export function ruleEdit(change: (now: PropRules) => PropRules, withSize = false): RuleEdit {
  return ({ rules, balance }) => {
    const next = rules && change(rules);
    return { rules: next, balance: withSize && next ? next.size : balance };
  };
}

/** Makes the account a prop firm's, or no longer one. Each way gives back what the other one has replaced. */
export function switchRules(replaced: SentRules | null): RuleEdit {
  return ({ rules, balance }) => {
    if (rules === null) {
      if (replaced?.rules) return replaced;
      const first = firstRules(balance);
      return { rules: first, balance: first.size };
    }
    // A balance that is not the rules' own was typed since.
    return { rules: null, balance: replaced && balance === rules.size ? replaced.balance : balance };
  };
}
