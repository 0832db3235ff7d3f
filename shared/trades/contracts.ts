import { roundCents } from '../values/money';
import type { Direction, StoredTrade } from './trade';

export type ContractSpec = {
  root: string;
  name: string;
  /** Smallest price step, in price units. */
  tickSize: number;
  /** Money gained or lost per tick and contract. */
  tickValue: number;
  /** Micros only: the root of the full-size contract. */
  fullSizeRoot?: string;
};

export const FUTURES_CONTRACTS: readonly ContractSpec[] = [
  { root: 'ES', name: 'E-mini S&P 500', tickSize: 0.25, tickValue: 12.5 },
  { root: 'MES', name: 'Micro E-mini S&P 500', tickSize: 0.25, tickValue: 1.25, fullSizeRoot: 'ES' },
  { root: 'NQ', name: 'E-mini Nasdaq-100', tickSize: 0.25, tickValue: 5 },
  { root: 'MNQ', name: 'Micro E-mini Nasdaq-100', tickSize: 0.25, tickValue: 0.5, fullSizeRoot: 'NQ' },
  { root: 'YM', name: 'E-mini Dow', tickSize: 1, tickValue: 5 },
  { root: 'MYM', name: 'Micro E-mini Dow', tickSize: 1, tickValue: 0.5, fullSizeRoot: 'YM' },
  { root: 'RTY', name: 'E-mini Russell 2000', tickSize: 0.1, tickValue: 5 },
  { root: 'M2K', name: 'Micro E-mini Russell 2000', tickSize: 0.1, tickValue: 0.5, fullSizeRoot: 'RTY' },
  { root: 'CL', name: 'Crude Oil', tickSize: 0.01, tickValue: 10 },
  { root: 'MCL', name: 'Micro Crude Oil', tickSize: 0.01, tickValue: 1, fullSizeRoot: 'CL' },
  { root: 'NG', name: 'Natural Gas', tickSize: 0.001, tickValue: 10 },
  { root: 'GC', name: 'Gold', tickSize: 0.1, tickValue: 10 },
  { root: 'MGC', name: 'Micro Gold', tickSize: 0.1, tickValue: 1, fullSizeRoot: 'GC' },
  { root: 'SI', name: 'Silver', tickSize: 0.005, tickValue: 25 },
  { root: 'SIL', name: 'Micro Silver', tickSize: 0.005, tickValue: 5, fullSizeRoot: 'SI' },
  { root: 'HG', name: 'Copper', tickSize: 0.0005, tickValue: 12.5 },
  { root: 'ZB', name: '30-Year T-Bond', tickSize: 0.03125, tickValue: 31.25 },
  { root: 'ZN', name: '10-Year T-Note', tickSize: 0.015625, tickValue: 15.625 },
  { root: 'ZF', name: '5-Year T-Note', tickSize: 0.0078125, tickValue: 7.8125 },
  { root: 'ZT', name: '2-Year T-Note', tickSize: 0.00390625, tickValue: 7.8125 },
  { root: '6E', name: 'Euro FX', tickSize: 0.00005, tickValue: 6.25 },
  { root: 'M6E', name: 'Micro Euro FX', tickSize: 0.0001, tickValue: 1.25, fullSizeRoot: '6E' },
  { root: '6B', name: 'British Pound', tickSize: 0.0001, tickValue: 6.25 },
  { root: '6J', name: 'Japanese Yen', tickSize: 0.0000005, tickValue: 6.25 },
  { root: '6A', name: 'Australian Dollar', tickSize: 0.00005, tickValue: 5 },
  { root: 'ZC', name: 'Corn', tickSize: 0.25, tickValue: 12.5 },
  { root: 'ZS', name: 'Soybeans', tickSize: 0.25, tickValue: 12.5 },
  { root: 'ZW', name: 'Wheat', tickSize: 0.25, tickValue: 12.5 },
  { root: 'BTC', name: 'Bitcoin', tickSize: 5, tickValue: 25 },
  { root: 'MBT', name: 'Micro Bitcoin', tickSize: 5, tickValue: 0.5, fullSizeRoot: 'BTC' },
];

const BY_ROOT = new Map(FUTURES_CONTRACTS.map((spec) => [spec.root, spec]));
const MICRO_BY_FULL_SIZE = new Map(FUTURES_CONTRACTS.map((spec) => [spec.fullSizeRoot, spec]));

export function findContract(root: string): ContractSpec | undefined {
  return BY_ROOT.get(root);
}

/** What one contract makes when the price rises by 1. */
export function pointValue({ tickSize, tickValue }: ContractSpec): number {
  return tickValue / tickSize;
}

export function microOf(root: string): ContractSpec | undefined {
  return MICRO_BY_FULL_SIZE.get(root);
}

/** What a micro moves of the contract; 1 for one that has no micro. */
export function microShare(root: string): number {
  const [spec, micro] = [findContract(root), microOf(root)];
  return spec && micro ? pointValue(micro) / pointValue(spec) : 1;
}

/** The root of a micro's full-size contract, or of a full-size contract's micro: both trade at the same prices. */
export function twinOf(root: string): string | undefined {
  return findContract(root)?.fullSizeRoot ?? microOf(root)?.root;
}

/** The full-size root of a market: a micro's trades may have been recorded under either. */
export function marketRoot(root: string): string {
  return findContract(root)?.fullSizeRoot ?? root;
}

/** One exit of a position, as the P&L arithmetic sees it. */
export type Fill = { direction: Direction; entryPrice: number; exitPrice: number; quantity: number };

function ticksGained(fill: Fill, spec: ContractSpec): number {
  return ticksOf(pointsGained(fill), spec);
}

function pointsGained({ direction, entryPrice, exitPrice }: Fill): number {
  return direction === 'long' ? exitPrice - entryPrice : entryPrice - exitPrice;
}

/** A price distance in ticks; the rounding removes floating-point noise and keeps fractional ticks. */
export function ticksOf(move: number, spec: ContractSpec): number {
  return Math.round((move / spec.tickSize) * 1e6) / 1e6 + 0;
}

export function grossPnl(fill: Fill, spec: ContractSpec): number {
  return exitsPnl([fill], spec);
}

/** The result of a trade's exits, rounded once: an average entry price gives each exit a fraction of a cent. */
export function exitsPnl(fills: readonly Fill[], spec: ContractSpec): number {
  const points = fills.reduce((sum, fill) => sum + pointsGained(fill) * fill.quantity, 0);
  return roundCents(ticksOf(points, spec) * spec.tickValue);
}

/** Average ticks gained per contract over the trade's exits, or null where ticks mean nothing. */
export function ticksPerContract(
  trade: Pick<StoredTrade, 'symbol' | 'direction' | 'entryPrice' | 'quantity' | 'exits'>,
): number | null {
  const spec = findContract(trade.symbol);
  if (!spec || trade.quantity === 0) return null;
  const { direction, entryPrice } = trade;
  let total = 0;
  for (const { price, quantity } of trade.exits) {
    total += ticksGained({ direction, entryPrice, exitPrice: price, quantity }, spec) * quantity;
  }
  return roundCents(total / trade.quantity);
}

const MATCH_TOLERANCE = 0.015;

/**
 * The platform may report a micro's fills under the full-size symbol; the reported P&L tells them apart.
 * Answers the micro's root, or null when the trade is what it says. Rounded prices may be off by `priceError` together.
 */
export function detectMicro(root: string, fill: Fill, reportedGrossPnl: number, priceError = 0): string | null {
  const fullSize = findContract(root);
  const micro = microOf(root);
  if (!fullSize || !micro) return null;
  const matches = (spec: ContractSpec) => {
    const tolerance = MATCH_TOLERANCE + (priceError / spec.tickSize) * spec.tickValue * fill.quantity;
    return Math.abs(grossPnl(fill, spec) - reportedGrossPnl) < tolerance;
  };
  return matches(micro) && !matches(fullSize) ? micro.root : null;
}

const MIN_PRICE_DECIMALS = 2;
const DECIMALS_BY_ROOT = new Map(FUTURES_CONTRACTS.map((spec) => [spec.root, decimalsOf(spec.tickSize)]));

/** How many decimals the contract's prices are shown with. */
export function priceDecimals(root: string): number {
  return DECIMALS_BY_ROOT.get(root) ?? MIN_PRICE_DECIMALS;
}

function decimalsOf(tickSize: number): number {
  // Text of a small number has an exponent (5e-7), so the digits are counted in fixed notation.
  const digits =
    tickSize
      .toFixed(10)
      .replace(/\.?0+$/, '')
      .split('.')[1] ?? '';
  return Math.max(MIN_PRICE_DECIMALS, digits.length);
}

/** Removes floating-point noise from a worked-out price, and stays fine enough to work the P&L out from an average. */
export function roundPrice(symbol: string, price: number): number {
  const factor = 10 ** (priceDecimals(symbol) + 4);
  return Math.round(price * factor) / factor + 0;
}

/** The twelve futures month letters, January to December. */
export const MONTH_CODES = 'FGHJKMNQUVXZ';
const EXPIRY = new RegExp(`^[${MONTH_CODES}]\\d{1,2}$`);

export function isExpiry(text: string): boolean {
  return EXPIRY.test(text);
}

/** A platform symbol taken apart; root and expiry are missing when no known product was recognised. */
export type ParsedSymbol = {
  root?: string;
  contract: string;
  expiry?: string;
  exchange?: string;
  isSim: boolean;
};

const SIM_MARK = '[Sim]';

// "ESZ24_FUT_CME", "ESZ24-CME" and "ESZ24 CME" are ESZ24.CME as other data feeds write it. With a digit further on the
// symbol names more than one contract: "ESZ24-ESH25" is a spread.
const OTHER_ENDING = /^([A-Z0-9]+)[_\- ]\D*$/;

export function parseSymbol(raw: string): ParsedSymbol {
  const trimmed = raw.trim();
  const isSim = trimmed.startsWith(SIM_MARK);
  const symbol = withoutRemark(isSim ? trimmed.slice(SIM_MARK.length) : trimmed);
  const [written = '', exchange] = symbol.split('.');
  const shorter = OTHER_ENDING.exec(written)?.[1];
  const contract = shorter !== undefined && rootOf(shorter) !== undefined ? shorter : written;
  const root = rootOf(contract);
  return {
    contract,
    isSim,
    ...(exchange !== undefined && { exchange }),
    ...(root !== undefined && { root, expiry: contract.slice(root.length) }),
  };
}

/** The known product that a contract month belongs to. */
function rootOf(contract: string): string | undefined {
  // An expiry has two or three characters. The longer root comes first: SILZ24 is Micro Silver, not Silver.
  return [contract.slice(0, -2), contract.slice(0, -3)].find(
    (start) => findContract(start) !== undefined && isExpiry(contract.slice(start.length)),
  );
}

/** Takes off the brackets at the end of a symbol, as in "NQH25.CME (Sim)". */
function withoutRemark(symbol: string): string {
  const start = symbol.endsWith(')') ? symbol.indexOf('(', symbol.lastIndexOf(')', symbol.length - 2) + 1) : -1;
  return start === -1 ? symbol : symbol.slice(0, start).trimEnd();
}
