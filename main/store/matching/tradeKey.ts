import { priceDecimals } from '../../../shared/trades/contracts';
import type { ImportedTrade } from '../../../shared/trades/trade';

/**
 * By this text an imported trade is found quickly when it comes again. Stored trades carry these texts, so a key must come
 * out the same for ever.
 */
export function tradeKey(trade: ImportedTrade): string {
  const { platform, account, contract, direction, entryTime, quantity, sourceId } = trade;
  const key = `${platform}|${account}|${contract}|${direction}|${entryTime}|${quantity}|${keyPriceOf(trade)}`;
  return sourceId ? `${key}|${sourceId}` : key;
}

/** The contract that a trade of the account came in with. */
export function contractIn(key: string, account: string): string {
  const start = key.indexOf('|') + account.length + 2;
  return key.slice(start, key.indexOf('|', start));
}

/** The key of a new trade, which is taken then. Of equal keys the second ends in "#2". */
export function freeKey(key: string, taken: Set<string>): string {
  let free = key;
  for (let number = 2; taken.has(free); number += 1) free = `${key}#${number}`;
  taken.add(free);
  return free;
}

export function withoutNumber(key: string): string {
  return key.replace(/#\d+$/, '');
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
