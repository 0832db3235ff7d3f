/**
 * Gives the noun without its number: 1 makes "trade", 0 and 2 make "trades".
 */
export function tradeWord(count: number): string {
  return count === 1 ? 'trade' : 'trades';
}
