import { kestrune } from '../../bridge/client';
import type { Account, AccountCommand } from '../../shared/accounts/accounts';
import { fundedRulesFor } from '../../shared/prop/fundedRulesFor';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';

/**
 * Links an evaluation to the funded account it became, or to none; an account without a firm's rules gets those of the
 * next stage, and its size as the starting balance where it has none. Answers why the back end refused, or null.
 */
export async function linkFunded(
  evaluation: PropAccountReport,
  funded: string | null,
  accounts: readonly Account[],
): Promise<string | null> {
  const refusal = await edit({
    type: 'setProp',
    name: evaluation.name,
    rules: { ...evaluation.rules, fundedAccount: funded },
  });
  const fresh = accounts.find(({ name, prop }) => name === funded && prop === null);
  if (refusal !== null || !fresh) return refusal;

  const { name, initialBalance } = fresh;
  const rules = fundedRulesFor(evaluation.rules, await kestrune.getPropPresets());
  const refusedRules = await edit({ type: 'setProp', name, rules });
  if (refusedRules !== null || initialBalance !== 0) return refusedRules;
  return edit({ type: 'setInitialBalance', name, amount: rules.size });
}

async function edit(command: AccountCommand): Promise<string | null> {
  const answer = await kestrune.editAccount(command);
  return answer.ok ? null : answer.message;
}
