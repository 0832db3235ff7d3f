import { rateCommission } from '../../../shared/accounts/commissions';
import type { Journal } from '../database';
import { getCommissionSettings } from '../settings';

type RatedTrade = { account: string; symbol: string; quantity: number; importedCommission: number };

/** Works out the commission of one trade after another by the trader's rates anew. */
export function commissionRater(journal: Journal): (id: number) => void {
  const settings = getCommissionSettings(journal);
  const find = journal.prepare<[number], RatedTrade>(
    'SELECT account, symbol, quantity, commission AS importedCommission FROM trades WHERE id = ?',
  );
  const store = journal.prepare('UPDATE trades SET rate_commission = ? WHERE id = ?');
  return (id) => {
    const trade = find.get(id);
    if (trade) store.run(rateCommission(trade, settings), id);
  };
}
