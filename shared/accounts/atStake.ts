import { sumOf } from '../stats/average';
import { addDays } from '../time/tradingDay';
import { latestOf } from '../values/compareText';
import { roundCents } from '../values/money';
import { type HeldAccount, heldTogether, leftIn } from './heldAccounts';

/** Below this share of its start an account of the trader's own has been given up. */
const LEAST_LEFT = 0.1;

/** The accounts that the next trades may go to. */
export function atStake(accounts: readonly HeldAccount[]): readonly HeldAccount[] {
  const earnest = unlessAll(accounts, ({ isSim, prop }) => isSim && !prop);
  const weekBefore = addDays(latestOf(earnest.map(({ last }) => last)), -7);
  const lastBegun = latestOf(earnest.map(({ first }) => first));
  const inUse = earnest.filter(({ last }) => !last || (last >= weekBefore && last >= lastBegun));
  return unlessAll(inUse, isIdleOwn);
}

/** What those at stake began with, or what is left in them where that is less and anything is left. */
export function balanceAtStake(accounts: readonly HeldAccount[]): number | null {
  const risked = atStake(accounts);
  const own = risked.filter(({ initialBalance, prop }) => !prop && initialBalance > 0);
  // What firms lend adds nothing to the trader's own money.
  const counted = own.length > 0 ? own : heldTogether(risked).at(-1);
  if (!counted) return null;
  const start = sumOf(counted.map(({ initialBalance }) => initialBalance));
  const left = roundCents(sumOf(counted.map(leftIn)));
  return left > 0 ? Math.min(start, left) : start;
}

/** Of an account without a firm's rules: never traded, or given up. */
function isIdleOwn(account: HeldAccount): boolean {
  const { initialBalance, prop, last } = account;
  return !prop && (!last || (initialBalance > 0 && leftIn(account) < initialBalance * LEAST_LEFT));
}

/** Without those to leave out, unless that leaves none. */
function unlessAll(accounts: readonly HeldAccount[], isLeftOut: (account: HeldAccount) => boolean) {
  const others = accounts.filter((account) => !isLeftOut(account));
  return others.length > 0 ? others : accounts;
}
