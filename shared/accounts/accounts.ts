import { isPropRules, isSignedAmount, type PropRules } from '../prop/propRules';
import type { StoredTrade } from '../trades/trade';
import { isFiniteNumber, isListOf, isRecord, isText } from '../values/checks';

export type Account = {
  /** As the platform names it on the trades; never changes. */
  name: string;
  displayName: string;
  initialBalance: number;
  isSim: boolean;
  /** Live trades only, as in the balance. */
  trades: number;
  balance: number;
  /** The prop firm's rules; null for an account of the trader's own. */
  prop: PropRules | null;
};

export type DeletedAccount = { name: string; displayName: string; trades: number; deletedAt: string };

export type AccountCommand =
  | { type: 'add'; name: string }
  | { type: 'delete'; name: string }
  | { type: 'rename'; name: string; displayName: string }
  | { type: 'setInitialBalance'; name: string; amount: number }
  | { type: 'setSim'; name: string; isSim: boolean }
  | { type: 'setProp'; name: string; rules: PropRules | null };

/** The figures of one trade that outlive it in the report of a deleted prop account. */
export type PropTrade = Pick<
  StoredTrade,
  'id' | 'symbol' | 'entryTime' | 'exitTime' | 'quantity' | 'grossPnl' | 'commission' | 'maxOpenProfit' | 'maxOpenLoss'
>;

export type PropReport = {
  name: string;
  displayName: string;
  rules: PropRules;
  trades: PropTrade[];
  removedAt: string;
};

/** Tells a report from every other one, also when accounts of one name were deleted: it may be removed, but never changes. */
export type PropRemoval = Pick<PropReport, 'name' | 'removedAt'>;

export function isPropRemovalList(value: unknown): value is PropRemoval[] {
  return isListOf(value, isPropRemoval, MAX_ACCOUNT_NAMES);
}

function isPropRemoval(value: unknown): value is PropRemoval {
  return isRecord(value) && isAccountName(value.name) && isText(value.removedAt, 40);
}

/** Of the names that the trader gives. */
export const MAX_ACCOUNT_NAME_LENGTH = 80;
export const MAX_BALANCE = 1_000_000_000;

/** In one request. */
export const MAX_ACCOUNT_NAMES = 500;

export function isAccountCommand(value: unknown): value is AccountCommand {
  if (!isRecord(value) || !isAccountName(value.name)) return false;
  switch (value.type) {
    case 'add':
    case 'delete':
      return true;
    case 'rename':
      return typeof value.displayName === 'string';
    case 'setInitialBalance':
      return isFiniteNumber(value.amount) && Math.abs(value.amount) <= MAX_BALANCE;
    case 'setSim':
      return typeof value.isSim === 'boolean';
    case 'setProp':
      return value.rules === null || isPropRules(value.rules);
    default:
      return false;
  }
}

/** An account's name as trades may carry it: the platform may have given a very long one, or none. */
export function isAccountName(value: unknown): value is string {
  return isText(value);
}

export function isAccountNameList(value: unknown): value is string[] {
  return isListOf(value, isAccountName, MAX_ACCOUNT_NAMES);
}

export function propTradeOf(trade: StoredTrade): PropTrade {
  const { id, symbol, entryTime, exitTime, quantity, grossPnl, commission, maxOpenProfit, maxOpenLoss } = trade;
  return { id, symbol, entryTime, exitTime, quantity, grossPnl, commission, maxOpenProfit, maxOpenLoss };
}

export function isPropTrade(value: unknown): value is PropTrade {
  return (
    isRecord(value) &&
    typeof value.id === 'number' &&
    [value.symbol, value.entryTime, value.exitTime].every((text) => isText(text, 40)) &&
    [value.quantity, value.grossPnl, value.commission, value.maxOpenProfit, value.maxOpenLoss].every(isSignedAmount)
  );
}
