import { sumOf } from '../../../shared/stats/average';
import { localTimeInZone } from '../../../shared/time/zoneTime';
import { exitsPnl, findContract, parseSymbol } from '../../../shared/trades/contracts';
import { movedStop } from '../../../shared/trades/risk';
import { stopFromOrderText } from '../../../shared/trades/stopFromOrderText';
import type { Direction, ImportedTrade } from '../../../shared/trades/trade';
import { joinNotes } from '../joinNotes';
import type { StudyBracket, StudyFill } from './studyFile';

/** The part of a fill that opened or closed this trade. */
export type FillPart = { fill: StudyFill; quantity: number };

export type OpenTrade = {
  direction: Direction;
  entries: [FillPart, ...FillPart[]];
  exits: FillPart[];
  /** The order that filled next, be it the one that closed this trade. */
  nextOrder?: number;
};

/**
 * The trade of a position that is flat again, with the brackets of its order as they followed each other; null when the
 * contract table lacks its product.
 */
export function buildTrade(
  { direction, entries, exits, nextOrder }: OpenTrade,
  brackets: readonly StudyBracket[],
  zone: string,
): ImportedTrade | null {
  const first = entries[0].fill;
  const { root, contract } = parseSymbol(first.symbol);
  const spec = root === undefined ? undefined : findContract(root);
  if (!spec) return null;

  const entryPrice = averagePrice(entries);
  const total = exitsPnl(
    exits.map(({ fill, quantity }) => ({ direction, entryPrice, exitPrice: fill.price, quantity })),
    spec,
  );
  const stop = brackets.reduce<number | null>(
    (before, bracket) => movedStop({ direction, entryPrice }, before, bracket.stop),
    null,
  );
  // An order that turned the position tells why the next trade was taken.
  const ownExits = exits.filter(({ fill }) => fill.order !== nextOrder);
  const notes = [...entries, ...ownExits].map(({ fill }) => fill.note);
  return {
    platform: 'sierra-chart',
    sourceId: `${first.order}|${first.execution || first.time}`,
    account: first.account,
    symbol: spec.root,
    contract,
    isSim: first.isSim,
    direction,
    entryTime: localTimeInZone(first.time, zone),
    exitTime: localTimeInZone(exits.at(-1)?.fill.time ?? first.time, zone),
    quantity: sumOf(exits.map((exit) => exit.quantity)),
    entryPrice,
    exitPrice: averagePrice(exits),
    exits: exits.map(({ fill, quantity }) => ({
      quantity,
      price: fill.price,
      time: localTimeInZone(fill.time, zone),
    })),
    moments: [first, ...exits.map(({ fill }) => fill)].map(({ time }) => time),
    grossPnl: total,
    // The commission rates are applied once the trade is saved.
    commission: 0,
    maxOpenProfit: Math.max(0, total),
    maxOpenLoss: Math.min(0, total),
    stopPrice: stop ?? stopFromOrderText(notes, direction, entryPrice),
    targetPrice: brackets.at(-1)?.target ?? null,
    note: joinNotes(notes),
  };
}

function averagePrice(parts: readonly FillPart[]): number {
  return sumOf(parts.map(({ fill, quantity }) => fill.price * quantity)) / sumOf(parts.map(({ quantity }) => quantity));
}
