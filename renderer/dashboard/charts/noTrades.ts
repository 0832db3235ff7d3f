/** For the note of a pane whose trades all lack a result in the page's unit. */
export function noTrades(trades: readonly unknown[]): string | false {
  return trades.length === 0 && 'No trades.';
}
