import { FUTURES_CONTRACTS, microOf } from '../trades/contracts';
import { compareText } from '../values/compareText';

/** One row of the rate tables: a market with the symbol of its micro contract, if it has one. */
export type CommissionProduct = { name: string; full: string; micro?: string };

/** The known markets and whatever else was traded or added, those traded first. */
export function commissionProducts(symbols: readonly string[], journalSymbols: readonly string[]): CommissionProduct[] {
  const traded = new Set(journalSymbols);
  const others = [...new Set(symbols)]
    .filter((symbol) => !KNOWN_SYMBOLS.has(symbol))
    .sort(compareText)
    .map((symbol) => ({ name: traded.has(symbol) ? 'In your journal' : 'Added by you', full: symbol }));
  const products = [...KNOWN_PRODUCTS, ...others];
  const isTraded = (product: CommissionProduct) => productSymbols(product).some((symbol) => traded.has(symbol));
  return [...products.filter(isTraded), ...products.filter((product) => !isTraded(product))];
}

export function productSymbols({ full, micro }: CommissionProduct): string[] {
  return micro === undefined ? [full] : [full, micro];
}

const KNOWN_PRODUCTS = FUTURES_CONTRACTS.filter(({ fullSizeRoot }) => fullSizeRoot === undefined).map(
  ({ name, root }): CommissionProduct => {
    const micro = microOf(root);
    return micro ? { name, full: root, micro: micro.root } : { name, full: root };
  },
);
const KNOWN_SYMBOLS = new Set(KNOWN_PRODUCTS.flatMap(productSymbols));
