import { rateCommission } from '../../../shared/accounts/commissions';
import type { Journal } from '../database';
import { getCommissionSettings } from '../settings';

type RatedTrade = {
  account: string;
  symbol: string;
  quantity: number;
  importedCommission: number;
  rateCommission: number | null;
};

const FIND = `SELECT account, symbol, quantity, commission AS importedCommission, rate_commission AS rateCommission
  FROM trades WHERE id = ?`;

/** Works out the commission of one trade after another by the trader's rates anew. */
export function commissionRater(journal: Journal): (id: number) => void {
  const settings = getCommissionSettings(journal);
  const find = journal.prepare<[number], RatedTrade>(FIND);
  const store = journal.prepare('UPDATE trades SET rate_commission = ? WHERE id = ?');
  return (id) => {
    const trade = find.get(id);
    if (trade) store.run(rateCommission(trade, settings), id);
  };
}

/**
 * Gives a trade that came without a commission the one that a later list knows, as if that had come first. One
 * that the trader has fixed for past trades stays.
 */
export function commissionFiller(
  journal: Journal,
): (trade: { id: number; commission: number }, commission: number) => void {
  const settings = getCommissionSettings(journal);
  const find = journal.prepare<[number], RatedTrade>(FIND);
  const store = journal.prepare('UPDATE trades SET commission = ? WHERE id = ?');
  const rate = commissionRater(journal);
  return ({ id, commission: stored }, commission) => {
    const trade = stored === 0 && commission !== 0 ? find.get(id) : undefined;
    if (!trade) return;
    store.run(commission, id);
    if (trade.rateCommission === rateCommission(trade, settings)) rate(id);
  };
}
