import { isDayText } from '../time/days';
import { MONTH_CODES } from '../trades/contracts';
import { isFiniteNumber, isListOf, isRecord, isText } from '../values/checks';
import { roundCents } from '../values/money';
import { ownEntry } from '../values/ownEntry';
import { type Account, isAccountName } from './accounts';

/** Money per contract for a round turn, by symbol. */
export type RateMap = Record<string, number>;

/** A named set of rates and the accounts that have it. */
export type CommissionPreset = { id: string; name: string; rates: RateMap; accounts: string[] };

export type CommissionSettings = {
  /** Whether a commission that came with the trade stands; the rates then fill in only what came without. */
  useImported: boolean;
  defaultRate: number | null;
  symbolRates: RateMap;
  /** By account name; these come before the rates for all accounts. */
  accountRates: Record<string, RateMap>;
  /** Symbols in the rates table that the trader hasn't traded yet. */
  customSymbols: string[];
  presets: CommissionPreset[];
};

export const DEFAULT_COMMISSION_SETTINGS: CommissionSettings = {
  useImported: true,
  defaultRate: null,
  symbolRates: {},
  accountRates: {},
  customSymbols: [],
  presets: [],
};

/** The rates that an account, or all of them when null, really paid between two days. */
export type CommissionFix = { account: string | null; from: string; to: string; rates: RateMap };

export type CommissionChange = { id: number; before: number; after: number; rateCommission: number | null };

export type CommissionPlan = {
  changes: CommissionChange[];
  /** By the names that the trader reads, those whose trades change. */
  accounts: string[];
  /** Trades that would have changed, but keep the commission that the trader typed. */
  editedKept: number;
  totalBefore: number;
  totalAfter: number;
};

export type CommissionSetup = { settings: CommissionSettings; accounts: Account[]; symbols: string[] };

/** What a rate commission is worked out from. */
type CommissionedTrade = { account: string; symbol: string; quantity: number; importedCommission: number };

export const MAX_RATE = 1000;

export function isRate(value: unknown): value is number {
  return isFiniteNumber(value) && value >= 0 && value <= MAX_RATE;
}

function isRateMap(value: unknown): value is RateMap {
  return isRecord(value) && Object.entries(value).every(([symbol, rate]) => isText(symbol, 40, 1) && isRate(rate));
}

function isCommissionPreset(value: unknown): value is CommissionPreset {
  return (
    isRecord(value) &&
    isText(value.id, 60, 1) &&
    isText(value.name, 80) &&
    isRateMap(value.rates) &&
    isListOf(value.accounts, isAccountName, 500)
  );
}

export function isCommissionSettings(value: unknown): value is CommissionSettings {
  return (
    isRecord(value) &&
    typeof value.useImported === 'boolean' &&
    (value.defaultRate === null || isRate(value.defaultRate)) &&
    isRateMap(value.symbolRates) &&
    isRecord(value.accountRates) &&
    Object.entries(value.accountRates).every(([account, rates]) => isAccountName(account) && isRateMap(rates)) &&
    isListOf(value.customSymbols, isCustomSymbol, 200) &&
    isListOf(value.presets, isCommissionPreset, 100)
  );
}

export function isCommissionFix(value: unknown): value is CommissionFix {
  return (
    isRecord(value) &&
    (value.account === null || isAccountName(value.account)) &&
    isDayText(value.from) &&
    isDayText(value.to) &&
    isRateMap(value.rates)
  );
}

/** The rate for a symbol's trades in an account, or when null in any without rates of its own; 0 is a rate. */
export function rateFor(settings: CommissionSettings, account: string | null, symbol: string): number | undefined {
  const own = account === null ? {} : ownRates(settings, account);
  return (
    rateIn(own, symbol) ??
    rateIn(settings.symbolRates, symbol) ??
    rateOfOtherMonth(own, symbol) ??
    rateOfOtherMonth(settings.symbolRates, symbol) ??
    settings.defaultRate ??
    undefined
  );
}

/** The commission by the trader's rates, or null when the imported one stands. */
export function rateCommission(trade: CommissionedTrade, settings: CommissionSettings): number | null {
  if (settings.useImported && trade.importedCommission > 0) return null;
  const rate = rateFor(settings, trade.account, trade.symbol);
  return rate === undefined ? null : roundCents(rate * trade.quantity);
}

/** The rate that one map holds for a trade's symbol: that of the contract itself, else that of its product. */
export function rateIn(rates: RateMap, symbol: string): number | undefined {
  return ownEntry(rates, symbol) ?? ownEntry(rates, productOf(symbol));
}

/** The rate that was set last for another month of a contract's product: maps keep the order of setting. */
export function rateOfOtherMonth(rates: RateMap, contract: string): number | undefined {
  const product = productOf(contract);
  if (product === contract) return undefined;
  // The quick test comes first: all trades are rated at once.
  const other = Object.keys(rates).findLast(
    (symbol) => symbol.startsWith(product) && symbol !== contract && productOf(symbol) === product,
  );
  return other === undefined ? undefined : rates[other];
}

/** An account's own rates. */
export function ownRates(settings: CommissionSettings, account: string): RateMap {
  return ownEntry(settings.accountRates, account) ?? {};
}

/** A product outside the contract table is stored with its expiry, such as "ZMZ6" or "ZMZ26_FUT_CBOT". */
function productOf(symbol: string): string {
  return symbol.replace(EXPIRY_AND_ENDING, '');
}

const EXPIRY_AND_ENDING = new RegExp(`(?<=.)[${MONTH_CODES}]\\d{1,2}([_\\- ]\\D*)?$`);

export function isCustomSymbol(value: unknown): value is string {
  return typeof value === 'string' && /^[A-Z0-9]{1,12}$/.test(value);
}
