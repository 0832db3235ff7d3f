import { type HeldAccount, lowestHeld, startHeld } from '../../../shared/accounts/heldAccounts';
import { type AccountRoom, leastRoom } from '../../../shared/prop/leastRoom';
import type { StoredTrade } from '../../../shared/trades/trade';

/** What the trader has to lose in the accounts of the trades. */
export type Funds = {
  /** What the accounts began with, from which plans start; null when the trader hasn't said it. */
  start: number | null;
  /** What the suggested risk goes by: less than the start where less is left. */
  balance: number | null;
  /** Of the prop firm's account that can lose least. */
  room: AccountRoom | null;
};

export function fundsOf(accounts: readonly HeldAccount[], allTrades: readonly StoredTrade[]): Funds {
  return { start: startHeld(accounts), balance: lowestHeld(accounts), room: leastRoom(accounts, allTrades) };
}
