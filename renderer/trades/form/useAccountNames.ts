import { kestrune } from '../../../bridge/client';
import type { AccountChoice } from '../../journal/accountChoices';
import { useLoaded } from '../../kit/background/useLoaded';

type AccountNames = { live: readonly AccountChoice[]; deleted: readonly string[] };

/** The accounts that a typed name can mean, those without a trade too, and the names that wait in the Deleted bin. */
export function useAccountNames(choices: readonly AccountChoice[]): AccountNames {
  const { value } = useLoaded(async () => {
    const [{ accounts }, deleted] = await Promise.all([kestrune.getCommissionSetup(), kestrune.listDeletedAccounts()]);
    return { live: accounts, deleted: deleted.map(({ name }) => name) };
  }, []);
  return value ?? { live: choices, deleted: [] };
}
