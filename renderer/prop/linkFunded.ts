import { kestrune } from '../../bridge/client';
import type { Account } from '../../shared/accounts/accounts';
import { fundedRulesFor } from '../../shared/prop/fundedRulesFor';
import type { PropAccountReport } from '../../shared/prop/propAccountReports';
import type { PropRules } from '../../shared/prop/propRules';

/**
 * Links an evaluation to the funded account it became, or to none; an account without a firm's rules gets those of the
 * next stage. Answers why the back end refused, or null.
 */
export async function linkFunded(
  evaluation: PropAccountReport,
  funded: string | null,
  accounts: readonly Account[],
): Promise<string | null> {
  const refusal = await setRules(evaluation.name, { ...evaluation.rules, fundedAccount: funded });
  const isNew = accounts.some(({ name, prop }) => name === funded && prop === null);
  if (refusal !== null || funded === null || !isNew) return refusal;
  return setRules(funded, fundedRulesFor(evaluation.rules, await kestrune.getPropPresets()));
}

async function setRules(name: string, rules: PropRules): Promise<string | null> {
  const answer = await kestrune.editAccount({ type: 'setProp', name, rules });
  return answer.ok ? null : answer.message;
}
