import type { Account } from '../../../shared/accounts/accounts';
import { heldAccounts, lowestHeld, startHeld } from '../../../shared/accounts/heldAccounts';
import { type AccountRoom, leastRoom } from '../../../shared/prop/leastRoom';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { InParts } from '../../../shared/values/inParts';
import { keepLast } from '../../kit/background/keepLast';

/** What the trader has to lose in the accounts of the trades. */
export type Funds = {
  /** What the accounts began with, from which plans start; null when the trader hasn't said it. */
  start: number | null;
  /** What the suggested risk goes by: less than the start where less is left. */
  balance: number | null;
  /** Of the prop firm's account that can lose least. */
  room: AccountRoom | null;
};

export const fundsOf = keepLast(function* (
  accounts: readonly Account[],
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): InParts<Funds> {
  yield;
  const held = heldAccounts(accounts, trades, allTrades);
  yield;
  return { start: startHeld(held), balance: lowestHeld(held), room: leastRoom(accounts, held, allTrades) };
});
