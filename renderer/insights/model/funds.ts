import type { Account } from '../../../shared/accounts/accounts';
import { balanceAtStake } from '../../../shared/accounts/atStake';
import { copiesOf } from '../../../shared/accounts/copiesOf';
import { heldAccounts, startHeld, withTheirTrades } from '../../../shared/accounts/heldAccounts';
import { type AccountRoom, leastRoom } from '../../../shared/prop/leastRoom';
import { chosenAccounts } from '../../../shared/prop/propHealth';
import type { StoredTrade } from '../../../shared/trades/trade';
import type { TradeFilter } from '../../../shared/trades/tradeFilter';
import type { InParts } from '../../../shared/values/inParts';
import { keepLast } from '../../kit/background/keepLast';

/** What the trader has to lose. */
export type Funds = {
  /** What the accounts of the trades began with, from which plans start; null when the trader hasn't said it. */
  start: number | null;
  /** Of the chosen accounts at stake, whichever trades are shown: what the suggested risk goes by. */
  balance: number | null;
  /** Of the prop firm's account that can lose least. */
  room: AccountRoom | null;
};

export const fundsOf = keepLast(function* (
  accounts: readonly Account[],
  chosenNames: TradeFilter['accounts'],
  trades: readonly StoredTrade[],
  allTrades: readonly StoredTrade[],
): InParts<Funds> {
  yield;
  const start = startHeld(heldAccounts(accounts, trades, allTrades));
  return { start, ...(yield* stakeOf(accounts, chosenNames, allTrades)) };
});

const stakeOf = keepLast(function* (
  accounts: readonly Account[],
  chosenNames: TradeFilter['accounts'],
  allTrades: readonly StoredTrade[],
): InParts<Pick<Funds, 'balance' | 'room'>> {
  yield;
  const held = withTheirTrades(accounts, allTrades);
  const chosen = chosenAccounts(held, chosenNames);
  yield;
  const copies = copiesOf(chosen, held, allTrades);
  yield;
  return { balance: balanceAtStake(chosen), room: leastRoom(chosen, copies, held, allTrades) };
});
