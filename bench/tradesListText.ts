import type { ImportedTrade } from '../shared/trades/trade';

const HEADER = [
  'Symbol',
  'Trade Type',
  'Entry DateTime',
  'Exit DateTime',
  'Entry Price',
  'Exit Price',
  'Trade Quantity',
  'Profit/Loss (C)',
  'FlatToFlat Max Open Profit (C)',
  'FlatToFlat Max Open Loss (C)',
  'Commission (C)',
  'Note',
  'Account',
];

/** The trades as Sierra Chart saves them: one row for each exit, the position's first and last row marked. */
export function tradesListText(trades: readonly ImportedTrade[]): string {
  const lines = [HEADER.join('\t')];
  for (const trade of trades) {
    trade.exits.forEach((exit, place) => {
      const first = place === 0;
      const last = place === trade.exits.length - 1;
      lines.push(
        [
          `${trade.isSim ? '[Sim]' : ''}${trade.contract}.CME`,
          trade.direction === 'long' ? 'Long' : 'Short',
          `${platformTime(trade.entryTime)}${first ? ' BP' : ''}`,
          `${platformTime(exit.time)}${last ? ' EP' : ''}`,
          trade.entryPrice,
          exit.price,
          exit.quantity,
          // The whole result stands in the last row, which adds up to the same trade.
          last ? `${trade.grossPnl} F` : '0 F',
          `${trade.maxOpenProfit} F`,
          `${trade.maxOpenLoss} F`,
          last ? -trade.commission : 0,
          trade.note,
          trade.account,
        ].join('\t'),
      );
    });
  }
  return `${lines.join('\r\n')}\r\n`;
}

function platformTime(time: string): string {
  return time.replace('T', '  ');
}
