import { priceDecimals } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';

/**
 * What an imported trade is recognised by when it comes again. Stored trades carry these texts, so a key must come
 * out the same for ever.
 */
function tradeKey(trade: ImportedTrade): string {
  const { platform, account, contract, direction, entryTime, quantity, sourceId } = trade;
  const key = `${platform}|${account}|${contract}|${direction}|${entryTime}|${quantity}|${keyPriceOf(trade)}`;
  return sourceId ? `${key}|${sourceId}` : key;
}

/** The keys of a batch; trades with equal keys are told apart by their order: the second one's ends in "#2". */
export function tradeKeys(trades: readonly ImportedTrade[]): string[] {
  const seen = new Map<string, number>();
  return trades.map((trade) => {
    const key = tradeKey(trade);
    const count = (seen.get(key) ?? 0) + 1;
    seen.set(key, count);
    return numberedKey(key, count);
  });
}

export function numberedKey(key: string, number: number): string {
  return number === 1 ? key : `${key}#${number}`;
}

const NUMBER = /#\d+$/;

export function isNumbered(key: string): boolean {
  return NUMBER.test(key);
}

export function withoutNumber(key: string): string {
  return key.replace(NUMBER, '');
}

function keyPriceOf({ symbol, sourceId, entryPrice, keyPrice }: ImportedTrade): number {
  if (keyPrice !== undefined) return keyPrice;
  return !sourceId && priceDecimals(symbol) > 6 ? roundKeyPrice(entryPrice) : entryPrice;
}

/**
 * Entry prices had six decimals when the first keys were written, also where ticks need more. An average must come as
 * the fills give it: one that was rounded before can end in another digit.
 */
export function roundKeyPrice(entryPrice: number): number {
  return Math.round(entryPrice * 1e6) / 1e6;
}
