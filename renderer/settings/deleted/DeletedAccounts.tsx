/*
 * Shows the deleted accounts and lets the trader restore them or remove them for good. The loaded
 * list goes into useBin together with the two actions, and the resulting bin drives the shared
 * card. Both actions send account names over the bridge, in batches no larger than
 * MAX_ACCOUNT_NAMES.
 */
import { kestrune } from '../../../bridge/client';
import { type DeletedAccount, MAX_ACCOUNT_NAMES } from '../../../shared/accounts/accounts';
import { formatNumber, tradeCount } from '../../../shared/values/format';
import { useJournal } from '../../journal/journal';
import { inBatches } from '../../kit/background/inBatches';
import type { Loaded } from '../../kit/background/useLoaded';
import { BinCard } from './BinCard';
import { BinHelp } from './BinHelp';
import { DeletedAt } from './DeletedAt';
import { useBin } from './useBin';

export function DeletedAccounts({ list }: { list: Loaded<DeletedAccount[]> }) {
  const { reloadJournal } = useJournal();
  const bin = useBin(list, {
    async restore(accounts) {
      await inBatches(accounts.map(nameOf), MAX_ACCOUNT_NAMES, kestrune.restoreAccounts);
      // The trades come back with their accounts, so the journal is read again, after the last
      // batch. Null means there is nothing to tell the trader.
      reloadJournal();
      return null;
    },
    purge: (accounts) => inBatches(accounts.map(nameOf), MAX_ACCOUNT_NAMES, kestrune.purgeAccounts),
  });
  return (
    <BinCard
      title="Accounts"
      bin={bin}
      question={purgeQuestion}
      empty="No deleted accounts."
      keyOf={nameOf}
      nameOf={({ displayName }) => displayName}
      row={({ displayName, trades, deletedAt }) => (
        <>
          <b>{displayName}</b>
          <span>{tradeCount(trades)}</span>
          <DeletedAt at={deletedAt} />
        </>
      )}
    >
      <BinHelp>Deleted accounts and the trades deleted with them. Restoring brings both back.</BinHelp>
    </BinCard>
  );
}

/**
 * The name identifies an account to the bridge and keys its row; displayName is only for reading.
 */
function nameOf({ name }: DeletedAccount): string {
  return name;
}

/**
 * A single account is named with its trade count; two give “2 accounts and their trades”.
 */
function purgeQuestion(accounts: readonly DeletedAccount[]): string {
  const [first, ...others] = accounts;
  const what =
    first && others.length === 0
      ? `${first.displayName} and its ${tradeCount(first.trades)}`
      : `${formatNumber(accounts.length)} accounts and their trades`;
  return `Remove ${what} for good, with their screenshots? This can't be undone.`;
}
